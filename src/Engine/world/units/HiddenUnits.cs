using System.Numerics;
using Raylib_cs;

namespace Quorvex;

/// <summary>Lets troops show through the buildings and giants that they walk behind, flat and in a light tone of their side.</summary>
internal sealed class HiddenUnits(ArtFolder art) : IDisposable
{
    /// <summary>From this height on a troop hides others.</summary>
    private const float Giant = 2.6f;

    private readonly record struct Shown(UnitState Unit, uint Texture, Quad Quad);

    private static readonly PackedColour Own = PackedColour.From(new(.66f, .84f, 1, 1)), Other = PackedColour.From(new(1, .36f, .33f, 1));

    private readonly ShaderProgram shader = new(art, "quads", "hidden");
    private readonly QuadBatch batch = new();
    private readonly List<Shown> shown = [];

    /// <summary>From far to near, as the figures are drawn.</summary>
    public void Add(UnitState unit, uint texture, in Quad quad)
    {
        if (unit.Look != UnitLook.Preview && unit.Reaction?.Name is not ("die" or "collapse"))
            shown.Add(new(unit, texture, quad));
    }

    /// <summary>Over all figures; then they are forgotten.</summary>
    public void Draw(int width, int height)
    {
        for (var i = 1; i < shown.Count; i++)
            if (Hides(shown[i].Unit))
                ShowBehind(i, width, height);
        shown.Clear();
    }

    public void Dispose()
    {
        shader.Dispose();
        batch.Dispose();
    }

    private static bool Hides(UnitState unit) => unit.Figure.IsBuilding || unit.Figure.Height * unit.Figure.Scale > Giant;

    private void ShowBehind(int place, int width, int height)
    {
        var cover = shown[place];
        var half = new Vector2(cover.Quad.X.X, cover.Quad.Y.Y);
        var isNeeded = false;
        for (var i = 0; i < place; i++)
        {
            var (unit, texture, quad) = shown[i];
            var distance = Vector2.Abs(quad.Middle - cover.Quad.Middle);
            if (Hides(unit) || distance.X > half.X + quad.X.X || distance.Y > half.Y + quad.Y.Y)
                continue;
            batch.Add(texture, quad with { Colour = unit.Team == Team.Blue ? Own : Other });
            isNeeded = true;
        }
        if (!isNeeded)
            return;
        shader.Use();
        shader.Set("cover", 1, cover.Texture);
        shader.Set("box", new Vector4(cover.Quad.Middle - half, half.X * 2, half.Y * 2));
        shader.Set("piece", new Vector4(cover.Quad.TextureFrom, cover.Quad.TextureTo.X, cover.Quad.TextureTo.Y));
        shader.Set("height", height);
        Gpu.Blend(BlendMode.AlphaPremultiply);
        batch.Draw(shader, width, height);
    }
}
