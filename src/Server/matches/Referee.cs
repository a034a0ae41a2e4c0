using Quorvex.Battle;

namespace Quorvex.Server;

/// <summary>Finds out how a match went from its turns alone. No client is believed.</summary>
internal sealed class Referee : IBattleLog
{
    private static readonly Referee Instance = new();

    /// <summary>The battle after all turns of the record.</summary>
    public static BattleSim Replay(BattleContent content, Battle.GameRecord record)
    {
        var data = new QXBattleData();
        data.Reset(content, record, default);
        var sim = new BattleSim(content, data, Instance);
        sim.PlaceCores();
        sim.Begin();
        foreach (var turn in record.Turns)
            sim.PlayTurn(turn);
        return sim;
    }

    void IBattleLog.Write(string line) => Log.Warning(line);
}
