namespace Quorvex.Battle.Lab;

/// <summary>Plays a record again.</summary>
internal sealed class Replay(BattleContent content, GameRecord record, IBattleLog log)
{
    public BattleSim Sim { get; } = Begin(content, record, log);

    /// <summary>Before each turn that has run.</summary>
    public List<ulong> Hashes { get; } = [];

    /// <summary>The match or its record is at an end.</summary>
    public bool IsOver => Sim.State == State.FINISH || Hashes.Count == record.Turns.Count;

    /// <summary>The battle of a record, with nothing on its field yet.</summary>
    public static BattleSim Prepare(BattleContent content, GameRecord record, IBattleLog log)
    {
        var data = new QXBattleData();
        data.Reset(content, record, default);
        return new(content, data, log) { Strict = true };
    }

    public Replay Play()
    {
        while (Turn()) { }
        return this;
    }

    /// <summary>The next turn and its frames, or false at the end.</summary>
    public bool Turn()
    {
        if (IsOver) return false;
        Hashes.Add(Sim.Hash());
        Sim.PlayTurn(record.Turns[Hashes.Count - 1]);
        return true;
    }

    /// <summary>The battle as it was before a turn.</summary>
    public BattleSim Before(int turn)
    {
        var again = new Replay(content, record, log);
        while (again.Hashes.Count < turn && again.Turn()) { }
        return again.Sim;
    }

    private static BattleSim Begin(BattleContent content, GameRecord record, IBattleLog log)
    {
        var sim = Prepare(content, record, log);
        sim.PlaceCores();
        sim.Begin();
        return sim;
    }
}
