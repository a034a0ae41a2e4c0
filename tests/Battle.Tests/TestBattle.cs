namespace Battle.Tests;

/// <summary>
/// A battle on the tests' own content. It starts empty: spawn units and run frames. The exception of a rule comes out, and
/// an error that the battle logs fails the test unless it is expected.
/// </summary>
internal sealed class TestBattle : IBattleLog, IActionSink
{
    public TestBattle(BattleContent? content = null, int players = 2, int seed = 1)
    {
        Sim = new(content ?? TestContent.Plain, new() { PlayerCount = (byte)players, Random = new(seed) }, this)
        {
            Strict = true,
            Outbox = this,
        };
    }

    public BattleSim Sim { get; }

    /// <summary>Set it to a list where errors are expected: they land there.</summary>
    public List<string>? Errors { get; set; }

    /// <summary>What rules queued for the server.</summary>
    public List<KSLSAction> Sent { get; } = [];

    public KSQuorvexAI Spawn(int unit, int seat, Byte2 cell, int level = 1, int maxLevel = 10)
    {
        KSQuorvexAI? spawned = null;
        Sim.Scene.UnitSummon(new(seat), unit, level, maxLevel, cell, 1, FInt32.Zero, made => spawned = made);
        return spawned ?? throw new ArgumentException($"the content has no unit {unit}", nameof(unit));
    }

    public void Run(int frames)
    {
        for (; frames > 0; frames--)
            Sim.Step();
    }

    void IBattleLog.Write(string line)
    {
        if (Errors is null) Assert.Fail(line);
        Errors.Add(line);
    }

    void IActionSink.Add(KSLSAction action) => Sent.Add(action);
}
