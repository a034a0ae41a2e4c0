using System.Numerics;
using System.Runtime.InteropServices;

namespace Quorvex;

[StructLayout(LayoutKind.Sequential)]
internal struct Vertex
{
    public float X, Y, U, V;
    public uint Colour;
}

/// <summary>Neighbours in drawing order that share a texture and a clip.</summary>
internal record struct Batch(Texture Texture, Rect Clip, int First, int Count);

/// <summary>What the canvases draw in a frame, as plain quads in window pixels, y up.</summary>
internal sealed class DrawList
{
    private Vertex[] vertices = new Vertex[4096];
    private Batch[] batches = new Batch[128];
    private int quads, batchCount;

    public ReadOnlySpan<Vertex> Vertices => vertices.AsSpan(0, quads * 4);
    public ReadOnlySpan<Batch> Batches => batches.AsSpan(0, batchCount);
    public int Quads => quads;

    /// <summary>Nothing outside is drawn.</summary>
    public Rect Clip { get; set; }

    public void Clear(Rect window) => (quads, batchCount, Clip) = (0, 0, window);

    /// <param name="place">From the target's units to window pixels.</param>
    /// <param name="target">The rectangle to cover.</param>
    /// <param name="source">The texture's part, in its pixels, counted from the top.</param>
    /// <param name="colour">Multiplied by alpha already.</param>
    public void Add(Texture texture, in Matrix3x2 place, Rect target, Rect source, uint colour)
    {
        var (a, b) = (Vector2.Transform(new(target.X, target.Top), place), Vector2.Transform(new(target.Right, target.Top), place));
        var (c, d) = (Vector2.Transform(new(target.Right, target.Y), place), Vector2.Transform(new(target.X, target.Y), place));
        var (low, high) = (Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)));
        if (colour == 0 || high.X <= Clip.X || low.X >= Clip.Right || high.Y <= Clip.Y || low.Y >= Clip.Top)
            return;

        if (batchCount == 0 || batches[batchCount - 1] is var last && (last.Texture != texture || last.Clip != Clip))
        {
            if (batchCount == batches.Length)
                Array.Resize(ref batches, batchCount * 2);
            batches[batchCount++] = new Batch(texture, Clip, quads, 0);
        }
        batches[batchCount - 1].Count++;

        if ((quads + 1) * 4 > vertices.Length)
            Array.Resize(ref vertices, vertices.Length * 2);
        var (u0, u1) = (source.X / texture.Width, source.Right / texture.Width);
        var (v0, v1) = (source.Y / texture.Height, source.Top / texture.Height);
        if (texture.UpsideDown)
            (v0, v1) = (1 - v0, 1 - v1);
        var to = vertices.AsSpan(quads++ * 4, 4);
        to[0] = new() { X = a.X, Y = a.Y, U = u0, V = v0, Colour = colour };
        to[1] = new() { X = b.X, Y = b.Y, U = u1, V = v0, Colour = colour };
        to[2] = new() { X = c.X, Y = c.Y, U = u1, V = v1, Colour = colour };
        to[3] = new() { X = d.X, Y = d.Y, U = u0, V = v1, Colour = colour };
    }
}
