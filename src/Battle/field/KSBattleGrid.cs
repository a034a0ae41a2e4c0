namespace Quorvex.Battle;

/// <summary>
/// The cells of the field: river, bridges and buildings. A cell is 1 by 1, column x along the world's X and row y along its
/// Z, with the world's origin in the middle. What is closed to a player's deploys is in his <see cref="DeployZone"/>.
/// </summary>
public sealed partial class KSBattleGrid
{
    public const int GRID_MASK_EMPTY = 0;
    public const int GRID_MASK_BLOCK = 1;
    public const int GRID_MASK_BRIGE = 2;
    public const int GRID_MASK_BUILDING = 4;

    /// <summary>Where nobody can walk, and where no building can stand.</summary>
    public const int NotWalkable = GRID_MASK_BLOCK | GRID_MASK_BUILDING;
    public const int NotBuildable = NotWalkable | GRID_MASK_BRIGE;

    private readonly byte[] cells;

    internal KSBattleGrid(StageDef stage)
    {
        Width = stage.Width;
        Height = stage.Height;
        HalfWidth = Width >> 1;
        HalfHeight = Height >> 1;
        cells = new byte[Width * Height];
        if (stage.River.Count == 0) return;
        cells.AsSpan((Height - 2) / 2 * Width, 2 * Width).Fill(GRID_MASK_BRIGE);
        foreach (var cell in stage.River)
            cells[IndexOf(cell.x, cell.y)] = GRID_MASK_BLOCK;
    }

    public int Width { get; }
    public int Height { get; }
    public int HalfWidth { get; }
    public int HalfHeight { get; }

    /// <summary>The cell of a point; the nearest one for a point off the field.</summary>
    public Byte2 PointToGrid(float x, float z) => Clamp((int)(x + HalfWidth), (int)(z + HalfHeight));
    public Byte2 FPointToGrid(FVector3 point) => Clamp((point.x + HalfWidth).ToInt(), (point.z + HalfHeight).ToInt());

    /// <summary>The middle of a cell.</summary>
    public FVector3 GridToFPoint(Byte2 cell) =>
        new(FInt32.FromMinus(cell.x, HalfWidth) + FInt32.Half, 0, FInt32.FromMinus(cell.y, HalfHeight) + FInt32.Half);

    /// <summary>The cells that a body of that size covers. An even side reaches one cell further in front.</summary>
    public static (int MinX, int MinY, int MaxX, int MaxY) GetGridMinMax(Byte2 cell, int width, int height, int side)
    {
        var (minX, minY) = side == 1
            ? (cell.x - width / 2, cell.y - height / 2)
            : (cell.x + width / 2 - width + 1, cell.y + height / 2 - height + 1);
        return (minX, minY, minX + width - 1, minY + height - 1);
    }

    /// <summary>Where the model of a building stands whose cell has that middle.</summary>
    public static FVector3 GetGridOffsetFPos(UnitDef unit, FVector3 middle, int side) => unit.Template.Grid switch
    {
        null => middle,
        { Offset: var offset } when side == 1 => new(middle.x - offset.x, middle.y + offset.y, middle.z - offset.z),
        { Offset: var offset } => middle + offset,
    };

    public bool Contains(int x, int y) => (uint)x < (uint)Width && (uint)y < (uint)Height;
    public int GetGrid(int y, int x) => cells[IndexOf(x, y)];
    public bool CheckGrid(int y, int x, int mask) => (GetGrid(y, x) & mask) != 0;

    internal void Visit<V>(ref V v) where V : struct, IStateVisitor
    {
        for (var i = 0; i < cells.Length; i++)
            if ((cells[i] & GRID_MASK_BUILDING) != 0)
                v.Value("building cell", i);
    }

    private int IndexOf(int x, int y) => y * Width + x;
    private Byte2 Clamp(int x, int y) => new((byte)Math.Clamp(x, 0, Width - 1), (byte)Math.Clamp(y, 0, Height - 1));
}
