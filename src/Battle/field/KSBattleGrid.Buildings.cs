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
        if (!IsFree(cell.x, cell.y, side, NotBuildable, size.Width, size.Height, null)) return false;
        var (minX, minY, maxX, maxY) = GetGridMinMax(cell, size.Width, size.Height, side);
        var area = new CellRect(new((byte)minX, (byte)minY), new((byte)maxX, (byte)maxY));
        Mark(area, GRID_MASK_BUILDING);
        taken = area;
        return true;
    }

    internal void RemoveFromGrid(CellRect taken) => Mark(taken, GRID_MASK_EMPTY);

    /// <summary>The nearest cell for a unit: buildings need free ground, walkers must not stand in the river.</summary>
    /// <param name="zone">Of a player who drops a card: then walkers keep off buildings too, and everybody off closed cells.</param>
    public Byte2 Snap(UnitDef unit, Byte2 wanted, int side, DeployZone? zone = null) => unit switch
    {
        { Template.Grid: { } size } => Snap(wanted, side, NotBuildable, size.Width, size.Height, zone),
        { FlyUnit: KSGlobalEnum.UNIT_MOVE_TYPE.FLY } => Snap(wanted, side, GRID_MASK_EMPTY, 1, 1, zone),
        _ => Snap(wanted, side, zone is null ? GRID_MASK_BLOCK : NotWalkable, 1, 1, zone),
    };

    /// <summary>
    /// The nearest cell where a body of that size stands free of the mask, and open in the zone if one is given. The search
    /// goes round the wanted cell in growing diamonds, each from the side's own end; without a place, it stays there.
    /// </summary>
    public Byte2 Snap(Byte2 wanted, int side, int mask, int width, int height, DeployZone? zone = null)
    {
        if (width == 0 || height == 0 || IsFree(wanted.x, wanted.y, side, mask, width, height, zone)) return wanted;
        var first = side == 1 ? 0 : 2;
        var (direction, ring, step) = (first, 1, 1);
        while (true)
        {
            var (dx, dy) = direction switch
            {
                0 => (step, ring - step),
                1 => (step - ring, step),
                2 => (-step, step - ring),
                _ => (ring - step, -step),
            };
            if (step > 1) step--;
            else
            {
                direction = (direction + 1) % 4;
                if (direction == first) ring++;
                step = ring;
            }
            var (x, y) = (wanted.x + dx, wanted.y + dy);
            if (Contains(x, y) && IsOpen(x, y, mask, zone))
            {
                if (IsFree(x, y, side, mask, width, height, zone)) return new((byte)x, (byte)y);
            }
            else if (ring > 1.5 * Height)
            {
                return wanted;
            }
        }
    }

    /// <summary>Where a unit comes to stand that is put at a point: the river would hold a walker for good.</summary>
    public FVector3 KeepDry(UnitDef unit, FVector3 point, int side)
    {
        var cell = FPointToGrid(point);
        var dry = unit.Template.Grid is null ? Snap(unit, cell, side) : cell;
        return dry == cell ? point : GridToFPoint(dry);
    }

    private bool IsFree(int x, int y, int side, int mask, int width, int height, DeployZone? zone)
    {
        var (minX, minY, maxX, maxY) = GetGridMinMax(new((byte)x, (byte)y), width, height, side);
        if (!Contains(minX, minY) || !Contains(maxX, maxY)) return false;
        for (var row = minY; row <= maxY; row++)
            for (var column = minX; column <= maxX; column++)
                if (!IsOpen(column, row, mask, zone))
                    return false;
        return true;
    }

    private bool IsOpen(int x, int y, int mask, DeployZone? zone) => !CheckGrid(y, x, mask) && zone?.IsClosed(x, y) != true;

    private void Mark(CellRect area, byte mask)
    {
        for (var y = area.Min.y; y <= area.Max.y; y++)
            cells.AsSpan(IndexOf(area.Min.x, y), area.Max.x - area.Min.x + 1).Fill(mask);
        Version++;
    }
}
