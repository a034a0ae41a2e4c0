using Battle.Tests;
using BenchmarkDotNet.Attributes;

namespace Quorvex.Benchmarks;

/// <summary>Sixty units in a fight that nobody wins, and the dearest parts of their frame. Of each, the cost for all of them.</summary>
public class BattleCrowd
{
    private const int Frames = 1000;

    private static readonly BattleContent Content = TestContent.Build("""
        { "Unit": { "2": { "MinHP": 100000 }, "3": { "MinHP": 100000 }, "5": { "MinHP": 100000 } } }
        """);

    private readonly List<FVector3> way = new(64);
    private BattleSim battle = null!;

    [GlobalSetup]
    public void Prepare() => battle = Fight(600);

    /// <summary>From the march to the thick of the fight, as the same frame cannot be played twice.</summary>
    [Benchmark(OperationsPerInvoke = Frames)]
    public void Frame() => battle = Fight(Frames);

    [Benchmark]
    public int Targets()
    {
        var found = 0;
        foreach (var unit in battle.Units.AliveAIs)
            if (KSSearchMoveLogic.StandardSearchTarget(unit, unit.Side ^ 1, unit.Def.TargetsType, unit.Def.AirFire) is not null)
                found++;
        return found;
    }

    [Benchmark]
    public void Paths()
    {
        foreach (var unit in battle.Units.AliveAIs)
            battle.Scene.GetNearlestPath(unit.Position, new(0, 0, unit.Side == 0 ? 12 : -12), unit.MaxColliderEdge, way);
    }

    [Benchmark]
    public void Collisions() => battle.Units.ResolveCollisions();

    [Benchmark]
    public ulong Hash() => battle.Hash();

    private static BattleSim Fight(int frames)
    {
        var battle = new BattleSim(Content, new(), BattleLog.None) { Strict = true };
        for (var side = 0; side < 2; side++)
        {
            Spawn(battle, 5, side, 8, 2);
            for (var i = 0; i < 30; i++)
                Spawn(battle, i % 3 == 2 ? 3 : 2, side, 4 + i % 10, 5 + i / 10);
        }
        for (; frames > 0; frames--)
            battle.Step();
        return battle;
    }

    private static void Spawn(BattleSim battle, int unit, int side, int x, int y) => battle.Scene.UnitSummon(
        new(side), unit, 1, 10, new((byte)x, (byte)(side == 0 ? y : battle.Grid.Height - 1 - y)), 1, FInt32.Zero);
}
