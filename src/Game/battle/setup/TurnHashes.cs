using System.Globalization;
using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Notes the hash before each turn, to compare a match with another run of it.</summary>
public sealed class TurnHashes(BattleSim sim) : IBattleView
{
    public List<ulong> Hashes { get; } = [];

    /// <summary>As the laboratory reads them.</summary>
    public void Save(string file) => File.WriteAllLines(file, Hashes.Select(hash => hash.ToString("x16", CultureInfo.InvariantCulture)));

    public void PhaseChanged()
    {
        if (sim.Frame == 0 && Hashes.Count == 0) Hashes.Add(sim.Hash());
    }

    public void FrameDone()
    {
        if (sim.Frame % KSGlobalDefine.GAME_TURN_FRAMES == 0 && sim.State != State.FINISH) Hashes.Add(sim.Hash());
    }
}
