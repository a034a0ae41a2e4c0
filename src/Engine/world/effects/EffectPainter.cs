using System.Numerics;
using System.Xml.Linq;
using Raylib_cs;

namespace Quorvex;

/// <summary>
/// <summary>
/// <summary>
/// <summary>
/// <summary>
/// Draws all effects of a frame from one atlas. Colours are premultiplied, and with no alpha they only add light: so smoke
/// and light share one batch.
/// &amp;amp;amp;lt;/summary&amp;amp;amp;gt;
/// &amp;amp;lt;/summary&amp;amp;gt;
/// &amp;lt;/summary&amp;gt;
/// &lt;/summary&gt;
/// </summary>
internal sealed class EffectPainter : IDisposable
{
    private const int Columns = 4;

    private readonly Texture2D atlas;
    private readonly Dictionary<string, int> pictures = [];
    private readonly HashSet<string> missing = [];
    private readonly ArtFolder art;
    private readonly ShaderProgram shader;
    private readonly QuadBatch under = new(), over = new(), glow = new();

    public EffectPainter(ArtFolder art)
    {
        const string file = "particles/sprites.svg";
        this.art = art;
        using (SkiaSharp.SKPicture picture = Painting.Read(art, file))
            atlas = Painting.Paint((int)picture.CullRect.Width, (int)picture.CullRect.Height, canvas => canvas.DrawPicture(picture));
        foreach (XElement group in art.Try(file, art.Read)?.Elements().Where(e => e.Attribute("id") != null) ?? [])
            pictures[group.Text("id")] = pictures.Count;
        shader = new ShaderProgram(art, "quads", "particle");
    }

    /// <summary>The glow is only of use to the bloom.</summary>
    public void Add(in EffectState state, WorldView view, bool withGlow)
    {
        SpriteGroup[] groups = state.Effect.Groups;
        foreach (SpriteGroup group in groups)
            for (int i = 0; group.IsInked && i < group.Count; i++)
                AddSprite(group, i, state, view, isInk: true, withGlow);
        for (int g = groups.Length - 1; g >= 0; g--)
            for (int i = groups[g].Count - 1; i >= 0; i--)
                AddSprite(groups[g], i, state, view, isInk: false, withGlow);
    }

    public void DrawUnder(WorldView view) => Draw(under, view.Width, view.Height);

    public void DrawOver(WorldView view) => Draw(over, view.Width, view.Height);

    /// <summary>Again, smaller and softer, into the bloom.</summary>
    public void DrawGlow(WorldView view, int width, int height) => Draw(glow, width, height, (float)width / view.Width);

    public void Dispose()
    {
        Raylib.UnloadTexture(atlas);
        shader.Dispose();
        under.Dispose();
        over.Dispose();
        glow.Dispose();
    }

    private void Draw(QuadBatch sprites, int width, int height, float scale = 1)
    {
        Gpu.Blend(BlendMode.AlphaPremultiply);
        Rlgl.ColorMask(true, true, true, false); // the picture's alpha tells what glows
        sprites.Draw(shader, width, height, scale);
        Rlgl.ColorMask(true, true, true, true);
    }

    private void AddSprite(SpriteGroup group, int copy, in EffectState state, WorldView view, bool isInk, bool withGlow)
    {
        float size = group.SizeOf(copy, state);
        if (size <= 0 || !TryFind(group.Shape, out int picture))
            return;
        if (isInk)
            size += state.Effect.InkWidth * state.Size;
        float alpha = group.AlphaOf(copy, state);
        Vector4 colour = new((isInk ? state.Effect.Ink : group.ColourOf(copy, state)) * alpha, alpha * (1 - group.Add));
        Quad quad = Locate(group, copy, state, view, size);
        Vector2 from = new Vector2(picture % Columns, picture / Columns) / Columns, cell = new(1f / Columns);
        quad = quad with { TextureFrom = from + cell * .01f, TextureTo = from + cell * .99f, Colour = PackedColour.From(colour) };
        (group.IsUnder(copy) ? under : over).Add(atlas.Id, quad);
        if (withGlow && group.Glows && !isInk)
            glow.Add(atlas.Id, quad with { Colour = PackedColour.From(colour * (colour.W > .35f ? .38f : .8f)) });
    }

    private bool TryFind(string shape, out int picture)
    {
        if (pictures.TryGetValue(shape, out picture))
            return true;
        if (missing.Add(shape))
            art.Report("particles/sprites.svg", $"There is no shape '{shape}'.");
        return false;
    }

    private static Quad Locate(SpriteGroup group, int copy, in EffectState state, WorldView view, float size)
    {
        Vector3 place = group.PlaceOf(copy, state);
        Vector2 middle = view.ToScreen(place);
        float turn = group.TurnOf(copy, state), pixels = size * view.PixelsPerUnit(place);
        if (group.IsLine)
        {
            Vector2 half = (middle - view.ToScreen(group.PlaceOf(copy, state, group.Length))) / 2;
            return Flat(middle - half, half, new Vector2(-half.Y, half.X) / MathF.Max(.01f, half.Length()) * pixels);
        }
        if (group.IsFlat)
        {
            float yaw = turn + float.DegreesToRadians(state.Heading);
            Vector3 right = new(MathF.Cos(yaw), 0, -MathF.Sin(yaw)), near = new(-MathF.Sin(yaw), 0, -MathF.Cos(yaw));
            return Flat(middle, view.ToScreen(place + right * size) - middle, view.ToScreen(place + near * size) - middle);
        }
        Vector2 x = new(MathF.Cos(turn), MathF.Sin(turn));
        return Flat(middle, x * pixels * group.Stretch, new Vector2(-x.Y, x.X) * pixels);
    }

    private static Quad Flat(Vector2 middle, Vector2 x, Vector2 y) => new(middle, x, y, default, default, default, default);
}
