using Quorvex.Battle;
using MatchType = Quorvex.MatchType;

namespace Server.Tests;

/// <summary>The game itself, without a window, plays at the server.</summary>
public sealed class OnlineBattleTests : IDisposable
{
    private readonly Client client;

    public OnlineBattleTests(RunningServer server)
    {
        client = new(server);
        QXModuleManager.Create();
        client.Hurry(() => QXModuleManager.current is UILobby);
        client.LogIn();
    }

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_match_ends_as_the_server_says_and_can_be_seen_again()
    {
        client.Succeed(QXClient.MatchRequest(MatchType.NormalGame));
        var battle = EnterBattle();
        battle.Clock.Computers.Add(new(battle.Clock.Controls, QXBattle.Data.MainID.Index, QXBattle.Data.MainID.Opponent.Index, new(40, 100), 1));
        client.Until(() => battle.Sim.State == State.FINISH);
        client.Until(() => !battle.Turns.SyncActions);
        var (goals, diff) = (QXBattle.Data.Goals.ToArray(), QXBattle.Data.TrophyDiff);
        Assert.False(QXBattle.Data.HasError);
        Assert.Equal(goals[QXBattle.Data.MainSide] > goals[QXBattle.Data.OppSide], diff > 0);

        client.LogInAgain();
        client.Succeed(QXClient.GetPlayerInfo());
        Assert.Equal(Math.Max(0, diff), client.Account.Trophy);
    }

    private QXBattle EnterBattle()
    {
        client.Hurry(() => QXBattle.Instance is { Sim.State: State.NORMAL });
        return QXBattle.Instance!;
    }
}
