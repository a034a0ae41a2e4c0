using System.Numerics;
using Raylib_cs;

namespace Quorvex;

/// <summary>
/// A map of the ground that tells its shader where shadows (red) and team rings (green, blue) lie. One read serves all.
/// </summary>
internal sealed class GroundMarks(ArtFolder art) : IDisposable
{
    private const int PixelsPerCell = 24, Columns = 22, Rows = 33;

    public const int Width = Columns * PixelsPerCell, Height = Rows * PixelsPerCell;

    private readonly RenderTarget map = new(Width, Height);
    private readonly ShaderProgram ringShader = new(art, "quads", "ring");
    private readonly QuadBatch rings = new();
    private readonly bool[] covered = new bool[Columns * Rows];

    /// <summary>Corner and 1 / size of the ground that the map shows.</summary>
    public static Vector4 Area { get; } = AreaFrom(new(-Columns / 2f, -Rows / 2f), new(Columns, Rows));

    public uint Texture => map.Texture.Id;

    public static Vector4 AreaFrom(Vector2 corner, Vector2 size) => new(corner, 1 / size.X, 1 / size.Y);

    public static Vector2 ToPixel(Vector3 place) => new Vector2(place.X + Columns / 2f, Rows / 2f - place.Z) * PixelsPerCell;

    public static float ToPixels(float length) => length * PixelsPerCell;

    public void Draw(List<UnitState> units, IUnitRenderer renderer)
    {
        Array.Clear(covered);
        foreach (var unit in units)
            if (unit.HasRing)
                AddRing(unit);
        map.Begin();
        Gpu.Begin();
        Gpu.Blend(BlendMode.AddColors);
        rings.Draw(ringShader, Width, Height);
        renderer.ShowShadows(this);
        Gpu.End();
        map.End();
    }

    /// <summary>Tells that a picture in the map marks the ground below it.</summary>
    public void Cover(in Quad picture)
    {
        var half = Vector2.Abs(picture.X) + Vector2.Abs(picture.Y) + Vector2.One;
        var (from, to) = ((picture.Middle - half) / PixelsPerCell, (picture.Middle + half) / PixelsPerCell);
        for (var row = Math.Max(0, (int)from.Y); row <= Math.Min(Rows - 1, (int)to.Y); row++)
            for (var column = Math.Max(0, (int)from.X); column <= Math.Min(Columns - 1, (int)to.X); column++)
                covered[row * Columns + column] = true;
    }

    public void CoverAll() => Array.Fill(covered, true);

    /// <summary>The part of the view in which marks may lie: one box of pixels for each run of covered cells.</summary>
    public void AddCovered(WorldView view, QuadBatch to, uint texture)
    {
        for (var row = 0; row < Rows; row++)
            for (int column = 0, start = 0; column <= Columns; column++)
            {
                if (column < Columns && covered[row * Columns + column])
                    continue;
                if (column > start)
                    to.Add(texture, Box(view, start, column, row));
                start = column + 1;
            }
    }

    public void Dispose()
    {
        map.Dispose();
        ringShader.Dispose();
        rings.Dispose();
    }

    private void AddRing(UnitState unit)
    {
        float radius = unit.Figure.Radius * unit.Figure.Scale * unit.Size * 1.06f + .04f, pixels = ToPixels(radius);
        var isBlue = unit.Team == Team.Blue;
        var teamAndSize = PackedColour.From(new(isBlue ? 1 : 0, isBlue ? 0 : 1, 0, radius / 4));
        var ring = new Quad(ToPixel(unit.Place), new(pixels, 0), new(0, pixels), Vector2.Zero, Vector2.One, teamAndSize, default);
        rings.Add(0, ring);
        Cover(ring);
    }

    private static Quad Box(WorldView view, int fromColumn, int toColumn, int row)
    {
        Vector2 left = new(float.MaxValue), right = new(float.MinValue);
        foreach (var column in (ReadOnlySpan<int>)[fromColumn, toColumn])
            foreach (var edge in (ReadOnlySpan<int>)[row, row + 1])
            {
                var corner = view.ToScreen(new Vector3(column - Columns / 2f, 0, Rows / 2f - edge));
                (left, right) = (Vector2.Min(left, corner), Vector2.Max(right, corner));
            }
        var half = (right - left) / 2 + Vector2.One;
        return new((left + right) / 2, new(half.X, 0), new(0, half.Y), Vector2.Zero, Vector2.One, default, default);
    }
}
