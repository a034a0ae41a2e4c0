using System.Numerics;
using Raylib_cs;

namespace Quorvex;

/// <summary>
/// Draws all effects of a frame from one atlas. Colours are premultiplied, and with no alpha they only add light: so smoke
/// and light share one batch.
/// </summary>
internal sealed class EffectPainter(ArtFolder art, EffectAtlas atlas) : IDisposable
{
    private readonly ShaderProgram shader = new(art, "quads", "particle");
    private readonly QuadBatch under = new(), over = new(), glow = new();
    private readonly List<EffectSprite> sprites = [];

    /// <summary>The glow is only of use to the bloom.</summary>
    public void Add(in EffectState state, WorldView view, bool withGlow)
    {
        var texture = CanvasRenderer.Prepare(atlas.Texture);
        sprites.Clear();
        EffectSprites.Add(state, view, atlas, sprites);
        foreach (var sprite in sprites)
        {
            (sprite.IsUnder ? under : over).Add(texture, sprite.Quad);
            if (withGlow && sprite.Glows)
                glow.Add(texture, sprite.Quad with { Colour = Softer(sprite.Quad.Colour) });
        }
    }

    /// <summary>A line between two pixels, with its half width. Without a texture it is a beam of light.</summary>
    public void AddLine(Vector2 from, Vector2 to, float width, Quorvex.Material? material, PackedColour colour)
    {
        Vector2 half = (to - from) / 2, across = new Vector2(-half.Y, half.X) / MathF.Max(.01f, half.Length()) * width;
        var texture = material?.GetTexture("_MainTex");
        if (!atlas.TryFind("beam", out var start, out var end) || texture is not null)
        {
            start = material?.GetTextureOffset("_MainTex") ?? Vector2.Zero;
            end = start + (material?.GetTextureScale("_MainTex") ?? Vector2.One);
        }
        over.Add(CanvasRenderer.Prepare(texture ?? atlas.Texture), new(from + half, half, across, start, end, colour, default));
    }

    /// <summary>Notes what can be seen of them.</summary>
    public void AddTo(ChangedAreas changes, int height)
    {
        under.AddTo(changes, height);
        over.AddTo(changes, height);
    }

    public void DrawUnder(WorldView view) => Draw(under, view.Width, view.Height);

    public void DrawOver(WorldView view) => Draw(over, view.Width, view.Height);

    /// <summary>Again, smaller and softer, into the bloom.</summary>
    public void DrawGlow(WorldView view, int width, int height) => Draw(glow, width, height, (float)width / view.Width);

    /// <summary>Ends the frame, in which they may have been drawn more than once.</summary>
    public void Clear()
    {
        under.Clear();
        over.Clear();
        glow.Clear();
    }

    public void Dispose()
    {
        shader.Dispose();
        under.Dispose();
        over.Dispose();
        glow.Dispose();
    }

    private void Draw(QuadBatch quads, int width, int height, float scale = 1)
    {
        Gpu.Blend(BlendMode.AlphaPremultiply);
        Rlgl.ColorMask(true, true, true, false); // the picture's alpha tells what glows
        quads.Draw(shader, width, height, scale, keeps: true);
        Rlgl.ColorMask(true, true, true, true);
    }

    /// <summary>Solid paint would glow too strongly.</summary>
    private static PackedColour Softer(PackedColour colour)
    {
        var share = colour.A > 90 ? .38f : .8f;
        return new((byte)(colour.R * share), (byte)(colour.G * share), (byte)(colour.B * share), (byte)(colour.A * share));
    }
}
