using Quorvex.Battle;
using MatchType = Quorvex.MatchType;

namespace Server.Tests;

/// <summary>The game itself, without a window, plays at the server.</summary>
public sealed class OnlineBattleTests : IDisposable
{
    private readonly RunningServer server;
    private readonly Client client;

    public OnlineBattleTests(RunningServer server)
    {
        (this.server, client) = (server, new(server));
        QXModuleManager.Create();
        (QXClient.mSocialtype, QXClient.mSocailid) = (SocialIDType.GooglePlayService, client.Device);
        EnterLobby();
    }

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_match_ends_as_the_server_says_and_can_be_seen_again()
    {
        var battle = Play(MatchType.NormalGame);
        Finish(battle);
        var (goals, diff, hash) = (QXBattle.Data.Goals.ToArray(), QXBattle.Data.TrophyDiff, battle.Sim.Hash());
        Assert.False(QXBattle.Data.HasError);
        Assert.Equal(goals[QXBattle.Data.MainSide] > goals[QXBattle.Data.OppSide], diff > 0);
        battle.LeaveResult();
        EnterLobby();
        Assert.Equal(Math.Max(0, diff), client.Account.Trophy);

        var list = QXClient.GetGameRecordList(GameRecordListType.User, 0);
        client.Succeed(list);
        var record = AutoGen.GameRecord.Resolve(list.data![0].ID)!;
        QXBattle.Data.ResetReplay(ClientBattleContent.Current, record);
        client.Succeed(QXClient.GetGameRecord(record));
        QXModuleManager.Instance!.LoadModule(QXModuleManager.Modules.BATTLE);
        var replay = EnterBattle();
        Clock.Scale = 200;
        client.Until(() => replay.Sim.State == State.FINISH);
        Assert.Equal(hash, replay.Sim.Hash());
    }

    [Fact]
    public void Who_comes_back_after_the_server_died_goes_on_with_his_match()
    {
        var battle = Play(MatchType.NormalGame);
        client.Until(() => battle.Sim.Frame > 400);
        var match = QXBattle.Data.MatchID;
        server.Kill();
        client.Until(() => UIMessage.Instance!.isShown);
        UIMessage.Instance!.Hide();
        EnterLobby();

        client.Succeed(QXClient.MatchResume(0, QXBattleData.Attribute.ConnectionResume));
        battle = EnterBattle();
        client.Until(() => battle.Sim.Frame > 400);
        Assert.Equal(match, QXBattle.Data.MatchID);
        Assert.All(Enumerable.Range(0, QXBattleCardSystem.MAX_MAIN_CARD), slot =>
            Assert.Equal(battle.Sim.Cards.GetPlayerCards(battle.Control.Seat.Index)[slot]?.CardID, battle.Hands.GetCardWithIndex(battle.Control.Seat.Index, slot)?.CardID));
        LetPlay(battle);
        Finish(battle);
        Assert.False(QXBattle.Data.HasError);
    }

    [Fact]
    public void Spectators_see_the_match_of_others_to_its_end()
    {
        using var player = new Rival(server);
        var fight = new Fighter(player, player.FindMatch(MatchType.NormalGame));
        player.Until(() => fight.Work().Turns > 100);
        client.Succeed(QXClient.MatchResume(player.Matched!.Value.MatchID, QXBattleData.Attribute.Watch));
        client.Hurry(() => fight.Work() is not null && QXBattle.Instance is { Sim.State: not State.WAIT_START });
        client.Until(() => fight.Work().HasEnded && QXBattle.Instance!.Sim.State == State.FINISH);
        Assert.Equal(fight.Sim.Hash(), QXBattle.Instance!.Sim.Hash());
    }

    [Fact]
    public void Whom_another_device_drives_out_reads_only_that()
    {
        var battle = Play(MatchType.NormalGame);
        using var other = new Rival(server, client.Device);
        var hasLeft = false;
        battle.Left.Add(() => hasLeft = true);
        client.Hurry(() => hasLeft);
        Assert.True(QXClient.UserKicked && UIMessage.Instance!.isShown);
        Assert.Same(battle, QXModuleManager.current);
        UIMessage.Instance!.Hide();
        client.Hurry(() => QXModuleManager.current is UILobby);
        Assert.Equal(ErrorCode.SUCCEED, other.AskForUnfinished());
    }

    private void EnterLobby()
    {
        client.Hurry(() => QXModuleManager.current is UILobby);
        client.LogIn();
    }

    /// <summary>Finds a match, and lets a computer play the own seat.</summary>
    private QXBattle Play(MatchType type)
    {
        client.Succeed(QXClient.MatchRequest(type));
        var battle = EnterBattle();
        LetPlay(battle);
        return battle;
    }

    private static void LetPlay(QXBattle battle)
    {
        var own = QXBattle.Data.MainID;
        battle.Clock.Computers.Add(new(battle.Clock.Controls, own.Index, own.Opponent.Index, new(40, 100), 1));
    }

    private QXBattle EnterBattle()
    {
        client.Hurry(() => QXBattle.Instance is { Sim.State: not State.WAIT_START });
        return QXBattle.Instance!;
    }

    private void Finish(QXBattle battle)
    {
        client.Until(() => battle.Sim.State == State.FINISH);
        client.Until(() => !battle.Turns.SyncActions);
    }
}
