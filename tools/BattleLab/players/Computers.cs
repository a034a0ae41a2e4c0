namespace Quorvex.Battle.Lab;

/// <summary>The game's own computer players.</summary>
internal static class Computers
{
    public static SeatPlayer Play(NpcSettings settings, int seed) =>
        (controls, seat) => new QXNPCAI(controls, seat, seat ^ 1, settings, seed).Work;
}
