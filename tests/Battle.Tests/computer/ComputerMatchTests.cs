using Quorvex.Battle.Lab;

namespace Battle.Tests.computer;

using static KSGlobalEnum.RACE_TYPE;

public sealed class ComputerMatchTests
{
    private static readonly BattleContent Content = TestContent.BuildMatch(null, TestContent.ComputerRules);

    [Theory]
    [InlineData(HUMAN, DEVIL)]
    [InlineData(DEVIL, FUSION)]
    [InlineData(FUSION, HUMAN)]
    public void Beats_a_player_who_does_nothing(KSGlobalEnum.RACE_TYPE own, KSGlobalEnum.RACE_TYPE other)
    {
        var duel = Play(seed: 1, players: 2, (computer, seat) => seat == 0 ? computer : () => { }, own, other);
        Assert.Equal((State.FINISH, 3, 0), (duel.Sim.State, duel.Sim.Data.Goals[0], duel.Sim.Data.Goals[1]));
    }

    [Theory]
    [InlineData(2)]
    [InlineData(4)]
    public void Matches_between_computers_have_a_winner_and_go_the_same_way_again(int players)
    {
        var actions = new HashSet<byte>();
        for (var seed = 1; seed <= 6; seed++)
        {
            var duel = Play(seed, players, (computer, _) => computer);
            Assert.Equal(State.FINISH, duel.Sim.State);
            Assert.NotEqual(duel.Sim.Data.Goals[0], duel.Sim.Data.Goals[1]);
            Assert.Equal(duel.Hashes, Play(seed, players, (computer, _) => computer).Hashes);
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
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var frame = 0; frame < 500; frame++)
            computer.Work();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    private static Duel Play(int seed, int players, Func<Action, int, Action> choose, params KSGlobalEnum.RACE_TYPE[] races) => new Duel(
        Content, Matches.SetUp(seed, players, races),
        (controls, seat) => choose(new QXNPCAI(controls, seat, seat ^ 1, new(0, 9), seed * 4 + seat).Work, seat), BattleLog.None).Play();
}
