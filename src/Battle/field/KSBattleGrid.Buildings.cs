namespace Quorvex.Battle;

public sealed partial class KSBattleGrid
{
    /// <summary>Grows whenever a building comes or goes: paths found before are worth nothing then.</summary>
    [Cache] internal int Version { get; private set; }

    /// <summary>Takes the cells of a building. False, and nothing is taken, where it cannot stand.</summary>
    /// <param name="taken">The cells, for the unit to remember: it frees exactly those.</param>
    internal bool PlacedOnGrid(UnitDef unit, Byte2 cell, int side, out CellRect? taken)
    {
        taken = null;
        if (unit.Template.Grid is not { } size) return true;
        var (minX, minY, maxX, maxY) = GetGridMinMax(cell, size.Width, size.Height, side);
        if (!Contains(minX, minY) || !Contains(maxX, maxY)) return false;
        for (var y = minY; y <= maxY; y++)
            for (var x = minX; x <= maxX; x++)
                if (CheckGrid(y, x, NotBuildable))
                    return false;
        var area = new CellRect(new((byte)minX, (byte)minY), new((byte)maxX, (byte)maxY));
        Mark(area, GRID_MASK_BUILDING);
        taken = area;
        return true;
    }

    internal void RemoveFromGrid(CellRect taken) => Mark(taken, GRID_MASK_EMPTY);

    /// <summary>The nearest cell where a body of that size stands free of the mask, and open in the zone if one is given.</summary>
    public Byte2 Snap(Byte2 wanted, int side, int mask, int width, int height, DeployZone? zone = null) =>
        throw new NotImplementedException("D field");

    /// <summary>The nearest cell for a unit: buildings need free ground, troops must not stand in the river.</summary>
    public Byte2 Snap(UnitDef unit, Byte2 wanted, int side, DeployZone? zone = null) => throw new NotImplementedException("D field");

    private void Mark(CellRect area, byte mask)
    {
        for (var y = area.Min.y; y <= area.Max.y; y++)
            _cells.AsSpan(IndexOf(area.Min.x, y), area.Max.x - area.Min.x + 1).Fill(mask);
        Version++;
    }
}
