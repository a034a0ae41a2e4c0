using System.Numerics;
using Raylib_cs;

namespace Quorvex;

/// <summary>
/// Lets troops show through the buildings and giants that they walk behind, flat and in a light tone of their side. However many
/// there are, they stay one faint layer: the colour of the one in front tells whose he is.
/// </summary>
internal sealed class HiddenUnits(ArtFolder art) : IDisposable
{
    /// <summary>From this height on a troop hides others.</summary>
    private const float Giant = 2.6f;

    private readonly record struct Shown(UnitState Unit, uint Texture, Quad Quad);

    private static readonly Vector3 Own = new(.66f, .84f, 1), Other = new(1, .36f, .33f);

    private readonly ShaderProgram shader = new(art, "quads", "hidden");
    private readonly QuadBatch batch = new();
    private readonly List<Shown> shown = [], behind = [];
    private Shown cover;

    /// <summary>From far to near, as the figures are drawn; true when this one hides others, who want to be drawn then.</summary>
    public bool Add(UnitState unit, uint texture, in Quad quad)
    {
        if (unit.Look == UnitLook.Preview || unit.Reaction?.Name is "die" or "collapse")
            return false;
        cover = new(unit, texture, quad);
        var hides = Hides(unit) && FindBehind();
        shown.Add(cover);
        return hides;
    }

    public void Draw(int width, int height)
    {
        var half = HalfOf(cover.Quad);
        shader.Use();
        shader.Set("cover", 1, cover.Texture);
        shader.Set("box", new Vector4(cover.Quad.Middle - half, half.X * 2, half.Y * 2));
        shader.Set("piece", new Vector4(cover.Quad.TextureFrom, cover.Quad.TextureTo.X, cover.Quad.TextureTo.Y));
        shader.Set("height", height);
        Gpu.Blend(BlendMode.AlphaPremultiply);
        batch.Draw(shader, width, height);
    }

    /// <summary>Draws nothing: without a graphics card the first use of a shader takes as long as ten frames.</summary>
    public void Warm(uint texture, int width, int height)
    {
        batch.Add(texture, default);
        cover = new(null!, texture, default);
        Draw(width, height);
    }

    public void Clear() => shown.Clear();

    public void Dispose()
    {
        shader.Dispose();
        batch.Dispose();
    }

    private static bool Hides(UnitState unit) => unit.Figure.IsBuilding || unit.Figure.Height * unit.Figure.Scale > Giant;

    private static Vector2 HalfOf(in Quad quad) => new(quad.X.X, quad.Y.Y);

    private bool FindBehind()
    {
        behind.Clear();
        foreach (var other in shown)
            if (!Hides(other.Unit) && Shared(other.Quad, cover.Quad) > 0)
                behind.Add(other);
        foreach (var (unit, texture, quad) in behind)
        {
            float crowd = 0;
            foreach (var other in behind)
                crowd += Shared(quad, other.Quad);
            batch.Add(texture, quad with { Colour = PackedColour.From(new(unit.Team == Team.Blue ? Own : Other, 1 / crowd)) });
        }
        return behind.Count > 0;
    }

    /// <summary>The share of a picture that lies over or under another one.</summary>
    private static float Shared(in Quad quad, in Quad other)
    {
        var (half, reach) = (HalfOf(quad), HalfOf(quad) + HalfOf(other));
        var common = Vector2.Clamp(reach - Vector2.Abs(quad.Middle - other.Middle), Vector2.Zero, 2 * half) / (2 * half);
        return common.X * common.Y;
    }
}
