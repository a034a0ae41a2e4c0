using Quorvex.Battle;
using MatchType = Quorvex.MatchType;

namespace Server.Tests;

/// <summary>The connection breaks as a battle begins that is not the player's own match. Each begins as what it is.</summary>
public sealed class BattleOrderTests : IDisposable
{
    // Slow enough for a busy machine to see something of the match.
    private readonly RunningServer server = new(pace: 15);

    public void Dispose() => server.Dispose();

    [Theory]
    [InlineData(Wire.Way.ToServer, 1)]
    [InlineData(Wire.Way.ToClient, 2)]
    public void Whatever_was_ordered_is_shown(Wire.Way way, int after)
    {
        using var wire = new Wire(server.LobbyPort);
        using var gamer = new Gamer(server, wire.Port);
        using var player = new Rival(server);
        var fight = new Fighter(player, player.FindMatch(MatchType.NormalGame));
        player.Until(() => fight.Work().Turns > 50);

        var battle = Begin(lobby => lobby.Watch(player.Matched!.Value.MatchID, player.Account));
        Assert.True(QXBattleData.Instance.IsWatch);
        Assert.Equal(player.Account, QXBattleData.Instance.LocalPlayer.AccountID);
        gamer.Client.Until(() => battle.Sim.Frame > 0);
        Leave();

        player.Until(() => fight.Work(int.MaxValue).HasEnded);
        player.EnterLobby();
        var record = player.LastMatch();
        gamer.Client.Succeed(QXClient.SyncGameRecords([record.SerialNumber]));
        battle = Begin(lobby => lobby.Replay(AutoGen.GameRecord.Resolve(record.SerialNumber)));
        Assert.True(QXBattleData.Instance.IsReplay);
        Clock.Scale = 200;
        gamer.Client.Until(() => battle.Sim.State == State.FINISH);
        Assert.Equal(player.Replay(record).Hash(), battle.Sim.Hash());
        Leave();

        battle = Begin(static lobby => lobby.Simulate(KSGlobalEnum.RACE_TYPE.DEVIL));
        Assert.Equal((QXBattleData.Mode.Single, KSGlobalEnum.RACE_TYPE.DEVIL), (QXBattleData.Instance.PlayMode, QXBattleData.Instance.Players[1].Race));
        gamer.Client.Until(() => battle.Sim.Frame > 0);

        QXBattle Begin(Action<UILobby> order)
        {
            wire.Break(Wire.Kind.Before, way, after);
            // Beside the order something else notices the loss, and asks for a match that there is not.
            UILobby.Ask(QXClient.GetServerTimestamp);
            order(UILobby.Instance!);
            gamer.Client.Hurry(() =>
            {
                gamer.Agree();
                return QXBattle.Instance is { Sim.State: not State.WAIT_START };
            });
            return QXBattle.Instance!;
        }

        void Leave()
        {
            QXBattle.Instance!.NotifyQuit();
            gamer.EnterLobby();
        }
    }
}
