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

    /// <summary>Corner and 1 / size of the ground that the map shows.</summary>
    public static Vector4 Area { get; } = AreaFrom(new(-Columns / 2f, -Rows / 2f), new(Columns, Rows));

    public uint Texture => map.Texture.Id;

    public static Vector4 AreaFrom(Vector2 corner, Vector2 size) => new(corner, 1 / size.X, 1 / size.Y);

    public static Vector2 ToPixel(Vector3 place) => new Vector2(place.X + Columns / 2f, Rows / 2f - place.Z) * PixelsPerCell;

    public static float ToPixels(float length) => length * PixelsPerCell;

    public void Draw(List<UnitState> units, IUnitRenderer renderer)
    {
        foreach (UnitState unit in units)
            if (unit.HasRing)
                AddRing(unit);
        map.Begin();
        Gpu.Begin();
        Gpu.Blend(BlendMode.AddColors);
        rings.Draw(ringShader, Width, Height);
        renderer.ShowShadows();
        Gpu.End();
        map.End();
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
        PackedColour teamAndSize = PackedColour.From(new(unit.Team == Team.Blue ? 1 : 0, unit.Team == Team.Red ? 1 : 0, 0, radius / 4));
        rings.Add(0, new Quad(ToPixel(unit.Place), new(pixels, 0), new(0, pixels), Vector2.Zero, Vector2.One, teamAndSize, default));
    }
}
