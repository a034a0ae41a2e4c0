namespace Quorvex.Battle;

/// <summary>Where the units of a group stand around their middle.</summary>
public static class KSAIFormation
{
    // By the size of the group, in steps of half a cell; side 1 sees it turned round.
    private static readonly (int X, int Z)[][] Slots =
    [
        [(0, 0)],
        [(0, 0)],
        [(-1, 0), (1, 0)],
        [(0, 1), (-1, -1), (1, -1)],
        [(-1, 1), (1, 1), (-1, -1), (1, -1)],
        [(-1, 1), (1, 1), (-2, -1), (0, -1), (2, -1)],
        [(-2, 1), (0, 1), (2, 1), (-2, -1), (0, -1), (2, -1)],
        [(-2, 1), (0, 1), (2, 1), (-3, -1), (-1, -1), (1, -1), (3, -1)],
        [(-3, 1), (-1, 1), (1, 1), (3, 1), (-3, -1), (-1, -1), (1, -1), (3, -1)],
        [(-2, 2), (0, 2), (2, 2), (-2, 0), (0, 0), (2, 0), (-2, -2), (0, -2), (2, -2)],
    ];

    public static FInt32 RADIUS => FInt32.Half;

    /// <summary>The place of one of a group; larger groups than nine stand on one spot.</summary>
    public static FVector3 GetPosition(FVector3 centre, int count, int index, int side)
    {
        if (count < 0 || count >= Slots.Length) return centre;
        var slots = Slots[count];
        var (x, z) = slots[Math.Min(index, slots.Length - 1)];
        var step = side == 1 ? -RADIUS : RADIUS;
        return new(centre.x + step * x, centre.y, centre.z + step * z);
    }
}
