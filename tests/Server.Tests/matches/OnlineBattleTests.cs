using System.Numerics;
using Quorvex.Battle;
using MatchType = Quorvex.MatchType;

namespace Server.Tests;

/// <summary>The game itself plays at the server.</summary>
public sealed class OnlineBattleTests(RunningServer server)
{
    [Fact]
    public void A_match_ends_as_the_server_says_and_can_be_seen_again()
    {
        using var gamer = new Gamer(server);
        var client = gamer.Client;
        var battle = gamer.Play(MatchType.NormalGame);
        client.Until(() => !battle.Turns.SyncActions);
        var (goals, diff, hash) = (QXBattleData.Instance.Goals.ToArray(), QXBattleData.Instance.TrophyDiff, battle.Sim.Hash());
        Assert.False(QXBattleData.Instance.HasError);
        Assert.Equal(goals[QXBattleData.Instance.MainSide] > goals[QXBattleData.Instance.OppSide], diff > 0);
        battle.LeaveResult();
        gamer.EnterLobby();
        Assert.Equal(Math.Max(0, diff), client.Account.Trophy);

        var list = gamer.Open<UIReviewWindow>(UILobby.Instance!.ShowReview);
        UILobby.Instance.Replay(AutoGen.GameRecord.Resolve(client.Account.GameRecordList![0].ID));
        var replay = gamer.EnterBattle();
        Assert.True(HandOf(QXBattleData.Instance.MainID).Y < HandOf(QXBattleData.Instance.MainID.Opponent).Y); // the viewer's lies below
        Clock.Scale = 200;
        client.Until(() => replay.Sim.State == State.FINISH);
        Assert.Equal(hash, replay.Sim.Hash());
        replay.NotifyQuit();
        client.Until(() => UIWindowManager.TopWindow is UIReviewWindow { isShown: true } again && again != list);

        // Whoever takes the device over meanwhile has not been there.
        var name = $"{Guid.NewGuid()}";
        UILobby.Instance!.Replay(AutoGen.GameRecord.Resolve(client.Account.GameRecordList![0].ID));
        gamer.EnterBattle();
        using var elsewhere = new Rival(server, name);
        gamer.SignIn(name);
        gamer.Rest();
        Assert.Null(UIWindowManager.TopWindow);
    }

    [Fact]
    public void Whoever_missed_the_end_of_his_match_reads_it_once()
    {
        string device;
        using (var gamer = new Gamer(server))
        {
            device = gamer.Client.Device;
            gamer.Play(MatchType.NormalGame);
            var match = QXBattleData.Instance.MatchID;
            QXClient.Disconnect();
            using var witness = new Rival(server);
            witness.Until(() => witness.AskForUnfinished(match) != ErrorCode.SUCCEED);
            gamer.Kill();
        }
        using var again = new Gamer(server, device: device, waits: false);
        again.Client.Until(static () => QXModuleManager.current is UILobby && Told().Length > 0);
        var record = AutoGen.GameRecord.Resolve(again.Client.Account.GameRecordList![0].ID)!;
        Assert.Contains($"{record.Team1Score} : {record.Team2Score}", Told(), StringComparison.Ordinal);
        again.EnterLobby();
        QXModuleManager.Instance!.LoadModule(QXModuleManager.Modules.LOBBY);
        again.EnterLobby();
        again.Rest();
        Assert.Equal("", Told());

        static string Told() => UIMessage.Instance is { isShown: true } box ? box.Node.GetBelow<Label>()!.Text : "";
    }

    [Fact]
    public void A_player_whose_match_opens_as_the_server_dies_reads_why_he_has_to_wait_and_plays_it()
    {
        using var gamer = new Gamer(server);
        gamer.Client.Succeed(QXClient.MatchRequest(MatchType.NormalGame));
        gamer.Client.Until(static () => QXModuleManager.current is QXBattle);
        var match = QXBattleData.Instance.ServerInfo.MatchID;
        server.Kill();
        gamer.Client.Until(static () => UIMessage.Instance is { isShown: true } box && box.Node.GetBelow<Label>()!.Text == QXLocalization.Get(KSGlobalString.MATCH_CLOSED));
        gamer.Agree();
        gamer.EnterBattle();
        Assert.Equal(match, QXBattleData.Instance.MatchID);
    }

    private static Vector3 HandOf(QXBattlePlayerID player) => QXBattle.Instance!.Hud.GetCardSlotSet(player)!.Node.WorldPosition;
}
