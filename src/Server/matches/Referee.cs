using Quorvex.Battle;

namespace Quorvex.Server;

/// <summary>Finds out how a match went from its turns alone. No client is believed.</summary>
internal static class Referee
{
    /// <summary>The battle after all turns of the record.</summary>
    public static BattleSim Replay(BattleContent content, Battle.GameRecord record)
    {
        var data = new QXBattleData();
        data.Reset(content, record, default);
        var sim = new BattleSim(content, data, BattleErrors.Instance);
        sim.PlaceCores();
        sim.Begin();
        // While the last client finishes, the clock goes on.
        foreach (var turn in record.Turns.TakeWhile(_ => sim.State != State.FINISH))
            sim.PlayTurn(turn);
        return sim;
    }
}

/// <summary>Takes what battles report to the server's log.</summary>
internal sealed class BattleErrors : IBattleLog
{
    public static BattleErrors Instance { get; } = new();

    public void Write(string line) => Log.Warning(line);
}
