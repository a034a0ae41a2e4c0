using System.Numerics;
using System.Runtime.InteropServices;

namespace Quorvex;

/// <summary>
/// Tells which frames need not be shown. Where only lights drift about, most look like the one before, and drawing is by far the
/// dearest part of a frame.
/// </summary>
internal sealed class Stillness
{
    /// <summary>So many frames are left out at most: while something creeps, and while nothing moves at all.</summary>
    private const int WhileCreeping = 4, WhileStill = 30;

    /// <summary>
    /// Nobody sees a corner move by less, in pixels, or a colour change by less, out of 255. Most pictures lie on whole pixels, so one
    /// pixel is the least that they move by.
    /// </summary>
    private const float LeastWay = 1.1f;
    private const int LeastShade = 8;

    private Vertex[] corners = new Vertex[4096];
    private Batch[] batches = new Batch[64];
    private int cornerCount, batchCount, hidden, leftOut;
    private long pictures;

    /// <summary>Whether this frame can be left out. One that can't counts as shown.</summary>
    /// <param name="list">All that the frame shows.</param>
    /// <param name="baked">Counts the pictures that it may show.</param>
    public bool CanWait(DrawList list, long baked)
    {
        if (baked == pictures && IsAlike(list, out var isSame) && leftOut < (isSame ? WhileStill : WhileCreeping))
        {
            leftOut++;
            return true;
        }
        (pictures, leftOut, cornerCount, batchCount, hidden) = (baked, 0, list.Vertices.Length, list.Batches.Length, list.FirstShown);
        if (corners.Length < cornerCount)
            corners = new Vertex[cornerCount * 2];
        if (batches.Length < batchCount)
            batches = new Batch[batchCount * 2];
        list.Vertices.CopyTo(corners);
        list.Batches.CopyTo(batches);
        return false;
    }

    /// <summary>Something else has been shown meanwhile.</summary>
    public void Forget() => cornerCount = -1;

    private bool IsAlike(DrawList list, out bool isSame)
    {
        isSame = false;
        if (list.Vertices.Length != cornerCount || list.FirstShown != hidden || !list.Batches.SequenceEqual(batches.AsSpan(0, batchCount)))
            return false;
        foreach (ref readonly var batch in list.Batches[hidden..])
            if (batch.Texture is { Changed: true, Pixels: not null })
                return false;
        foreach (var veil in list.Veils)
            if (veil.IsDue)
                return false;
        var first = hidden < batchCount ? list.Batches[hidden].First * 4 : cornerCount;
        var now = list.Vertices[first..];
        var shown = corners.AsSpan(first, now.Length);
        isSame = MemoryMarshal.AsBytes(now).SequenceEqual(MemoryMarshal.AsBytes(shown));
        if (isSame)
            return true;
        foreach (ref readonly var batch in list.Batches[hidden..])
            for (var quad = batch.First; quad < batch.First + batch.Count; quad++)
                if (!IsNear(list.Vertices.Slice(quad * 4, 4), corners.AsSpan(quad * 4, 4), batch.Texture))
                    return false;
        return true;
    }

    private static bool IsNear(ReadOnlySpan<Vertex> now, ReadOnlySpan<Vertex> before, Texture texture)
    {
        var way = LeastWay * Softness(now, texture);
        for (var i = 0; i < now.Length; i++)
            if (now[i].U != before[i].U || now[i].V != before[i].V || MathF.Abs(now[i].X - before[i].X) >= way || MathF.Abs(now[i].Y - before[i].Y) >= way
                || (now[i].Colour != before[i].Colour && !IsNear(now[i].Colour, before[i].Colour)))
                return false;
        return true;
    }

    /// <summary>The window's pixels for one of the picture, where it is enlarged.</summary>
    private static float Softness(ReadOnlySpan<Vertex> quad, Texture texture)
    {
        var own = MathF.Abs(quad[1].U - quad[0].U) * texture.Width;
        return own < 1 ? 1 : MathF.Max(1, new Vector2(quad[1].X - quad[0].X, quad[1].Y - quad[0].Y).Length() / own);
    }

    private static bool IsNear(uint colour, uint other)
    {
        for (var shift = 0; shift < 32; shift += 8)
            if (Math.Abs((int)(colour >> shift & 255) - (int)(other >> shift & 255)) >= LeastShade)
                return false;
        return true;
    }
}
