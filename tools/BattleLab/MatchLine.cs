namespace Quorvex.Battle.Lab;

/// <summary>How a match ended, as the commands print it. The winner is a side, or none.</summary>
internal sealed record MatchLine(int Seed, int? Winner, int[] Goals, int Frames, string Hash, string Fingerprint)
{
    public static MatchLine Of(BattleSim sim, int seed) => new(
        seed, WinnerOf(sim), sim.Data.Goals, sim.Frame, Text(sim.Hash()), Text(sim.Content.Fingerprint));

    public static int? WinnerOf(BattleSim sim) =>
        sim.Data.Goals[0] == sim.Data.Goals[1] ? null : sim.Data.Goals[0] > sim.Data.Goals[1] ? 0 : 1;

    public static string Text(ulong hash) => hash.ToString("x16");
}
