using Quorvex.Battle.Lab;

namespace Battle.Tests;

public sealed class ComputerMatchTests
{
    private static readonly BattleContent Content = TestContent.BuildMatch(null, TestContent.ComputerRules);

    [Fact]
    public void Beats_players_who_do_anything_that_is_allowed()
    {
        var wins = Enumerable.Range(1, 30).Count(seed =>
        {
            var own = seed % 2;
            var duel = Play(seed, 2, (computer, controls, seat) =>
                seat == own ? computer : Matches.AnythingLegal(NpcSettings.Default, seed)(controls, seat));
            return duel.Sim.Data.Goals[own] > duel.Sim.Data.Goals[1 - own];
        });
        Assert.InRange(wins, 20, 30);
    }

    [Theory]
    [InlineData(2)]
    [InlineData(4)]
    public void Matches_between_computers_have_a_winner_and_go_the_same_way_again(int players)
    {
        var actions = new HashSet<byte>();
        for (var seed = 1; seed <= 6; seed++)
        {
            var duel = Play(seed, players, (computer, _, _) => computer);
            Assert.Equal(State.FINISH, duel.Sim.State);
            Assert.NotEqual(duel.Sim.Data.Goals[0], duel.Sim.Data.Goals[1]);
            Assert.Equal(duel.Hashes, Play(seed, players, (computer, _, _) => computer).Hashes);
            Assert.Equal(duel.Hashes, new Replay(Content, duel.Record, BattleLog.None).Play().Hashes);
            foreach (var turn in duel.Record.Turns)
                for (var i = 0; i < turn.Count; i++)
                    actions.Add(turn[i].ActionType);
        }
        Assert.Superset(
            new HashSet<byte> { KSLSAction.CardDeploy, KSLSAction.CardCast, KSLSAction.RaceCast, KSLSAction.TurnCard, KSLSAction.Emote }, actions);
    }

    [Fact]
    public void Thinking_without_a_play_allocates_nothing()
    {
        var battle = new ComputerBattle(TestContent.ComputerRules);
        battle.Sim.Crystals.AddCurrCost(0, -10);
        battle.Battle.Spawn(2, 1, new(5, 8));
        var computer = battle.Computer();
        battle.Watch(computer, 500);
        Assert.Equal(0, Allocations.Of(() =>
        {
            for (var frame = 0; frame < 500; frame++)
                computer.Work();
        }));
    }

    private static Duel Play(int seed, int players, Func<Action, IReadOnlyList<PlayerControl>, int, Action> choose) => new Duel(
        Content, Matches.SetUp(seed, players),
        (controls, seat) => choose(new QXNPCAI(controls, seat, seat ^ 1, NpcSettings.Default, seed * 4 + seat).Work, controls, seat),
        BattleLog.None).Play();
}
