/*
 * Paints a small map of the board from above, with a ring for each unit that has one and the
 * shadows of the unit renderer, and remembers where something was painted. Draw forgets the marks
 * of the last frame first; each new ring then goes through Cover, and the renderer is handed this
 * object so that its shadows can too. AddTo and AddCovered read what Cover has noted, so they
 * belong after Draw.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quorvex;

/// <summary>
/// A map of the ground that tells its shader where shadows (red) and team rings (green, blue) lie. One read serves all.
/// </summary>
internal sealed class GroundMarks(ArtFolder art) : IDisposable
{
    /// <summary>
    /// The map spans 22 by 33 units around the origin, which makes 528 by 792 pixels.
    /// </summary>
    private const int PixelsPerCell = 24, Columns = 22, Rows = 33;

    public const int Width = Columns * PixelsPerCell, Height = Rows * PixelsPerCell;

    private readonly RenderTarget map = new(Width, Height);
    private readonly ShaderProgram ringShader = new(art, "quads", "ring");
    private readonly QuadBatch rings = new();
    private readonly bool[] covered = new bool[Columns * Rows];
    private readonly List<(Quad Picture, ulong Look)> pictures = [];

    /// <summary>Corner and 1 / size of the ground that the map shows.</summary>
    public static Vector4 Area { get; } = AreaFrom(new(-Columns / 2f, -Rows / 2f), new(Columns, Rows));

    public uint Texture => map.Texture.Id;

    /// <summary>
    /// Made for (place - corner) * (1 / size), which runs from 0 to 1 across the area; a negative
    /// size turns the direction round.
    /// </summary>
    public static Vector4 AreaFrom(Vector2 corner, Vector2 size) => new(corner, 1 / size.X, 1 / size.Y);

    /// <summary>
    /// Rows run against z: the origin gives (11, 16.5) * 24 = (264, 396), and z = 16.5 lies in row
    /// 0.
    /// </summary>
    public static Vector2 ToPixel(Vector3 place) => new Vector2(place.X + Columns / 2f, Rows / 2f - place.Z) * PixelsPerCell;

    public static float ToPixels(float length) => length * PixelsPerCell;

    public void Draw(List<UnitState> units, IUnitRenderer renderer)
    {
        Array.Clear(covered);
        pictures.Clear();
        foreach (var unit in units)
            if (unit.HasRing)
                AddRing(unit);
        map.Begin();
        Gpu.Begin();
        // Marks use different channels, so adding lets a shadow and a ring share a pixel without
        // wiping each other out.
        Gpu.Blend(BlendMode.AddColors);
        rings.Draw(ringShader, Width, Height);
        renderer.ShowShadows(this);
        Gpu.End();
        map.End();
    }

    /// <summary>Tells that a picture in the map marks the ground below it.</summary>
    public void Cover(in Quad picture, ulong look)
    {
        pictures.Add((picture, look));
        // X and Y reach from the middle to the sides, so their absolute values added up bound the
        // picture however it is turned.
        var half = Vector2.Abs(picture.X) + Vector2.Abs(picture.Y) + Vector2.One;
        var (from, to) = ((picture.Middle - half) / PixelsPerCell, (picture.Middle + half) / PixelsPerCell);
        // Clamped, because a mark may hang over the edge of the map: columns -1.4 to 2.3 set the
        // flags 0 to 2.
        for (var row = Math.Max(0, (int)from.Y); row <= Math.Min(Rows - 1, (int)to.Y); row++)
            for (var column = Math.Max(0, (int)from.X); column <= Math.Min(Columns - 1, (int)to.X); column++)
                covered[row * Columns + column] = true;
    }

    /// <summary>Notes what can be seen of them.</summary>
    public void AddTo(ChangedAreas changes, WorldView view)
    {
        foreach (ref readonly var one in CollectionsMarshal.AsSpan(pictures))
        {
            // Marks blend with what lies a pixel beside them.
            var half = Vector2.Abs(one.Picture.X) + Vector2.Abs(one.Picture.Y) + Vector2.One;
            var (from, to) = ((one.Picture.Middle - half) / PixelsPerCell, (one.Picture.Middle + half) / PixelsPerCell);
            changes.Add(Box(view, from.X, to.X, from.Y, to.Y).Box(view.Height), ChangedAreas.Sum<Quad>(one.Look, [one.Picture]));
        }
    }

    /// <summary>
    /// Holds only until the next Draw clears the flags. AddCovered then gives one box for each row.
    /// </summary>
    public void CoverAll() => Array.Fill(covered, true);

    /// <summary>The part of the view in which marks may lie: one box of pixels for each run of covered cells.</summary>
    public void AddCovered(WorldView view, QuadBatch to, uint texture)
    {
        for (var row = 0; row < Rows; row++)
            for (int column = 0, start = 0; column <= Columns; column++)
            {
                // The loop goes one column too far, so that a run reaching the edge is closed as
                // well. With 3, 4 and 5 covered, column 6 adds the box from 3 to 6.
                if (column < Columns && covered[row * Columns + column])
                    continue;
                if (column > start)
                    to.Add(texture, Box(view, start, column, row, row + 1));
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
        // Tells the ring shader the team in the first two parts and a quarter of the radius in the
        // last, so .57 units become .1425.
        var teamAndSize = PackedColour.From(new(isBlue ? 1 : 0, isBlue ? 0 : 1, 0, radius / 4));
        var ring = new Quad(ToPixel(unit.Place), new(pixels, 0), new(0, pixels), Vector2.Zero, Vector2.One, teamAndSize, default);
        rings.Add(0, ring);
        Cover(ring, 0);
    }

    private static Quad Box(WorldView view, float fromColumn, float toColumn, float fromRow, float toRow)
    {
        Vector2 left = new(float.MaxValue), right = new(float.MinValue);
        foreach (var column in (ReadOnlySpan<float>)[fromColumn, toColumn])
            foreach (var edge in (ReadOnlySpan<float>)[fromRow, toRow])
            {
                // A rectangle on the ground is rarely one on the screen, so all four corners are
                // projected and the box around them is taken.
                var corner = view.ToScreen(new Vector3(column - Columns / 2f, 0, Rows / 2f - edge));
                (left, right) = (Vector2.Min(left, corner), Vector2.Max(right, corner));
            }
        var half = (right - left) / 2 + Vector2.One;
        return new((left + right) / 2, new(half.X, 0), new(0, half.Y), Vector2.Zero, Vector2.One, default, default);
    }
}
