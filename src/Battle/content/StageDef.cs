namespace Quorvex.Battle;

/// <summary>The battlefield: its size, its river, and the cells closed to deploys.</summary>
public sealed class StageDef
{
    public required byte Width { get; init; }
    public required byte Height { get; init; }

    /// <summary>The river's cells, row by row, left to right. Each is a collider too.</summary>
    public required IReadOnlyList<Byte2> River { get; init; }

    /// <summary>The cells closed to deploys while 0, 1 or 2 goals are scored, as side 1 sees them.</summary>
    public required IReadOnlyList<IReadOnlyList<CellRect>> ClosedAreas { get; init; }

    /// <summary>Where the casts of each side start.</summary>
    public required IReadOnlyList<FVector3> MagicStarts { get; init; }
}

/// <summary>A rectangle of cells, all four sides included.</summary>
public readonly record struct CellRect(Byte2 Min, Byte2 Max)
{
    public bool Contains(int x, int y) => x >= Min.x && x <= Max.x && y >= Min.y && y <= Max.y;
}
