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

    /// <summary>Nobody sees a corner move by less, in pixels, or a colour change by less, out of 255.</summary>
    private const float LeastWay = .75f;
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
        for (var i = 0; !isSame && i < shown.Length; i++)
            if (!IsNear(now[i], shown[i]))
                return false;
        return true;
    }

    private static bool IsNear(in Vertex now, in Vertex before) =>
        now.U == before.U && now.V == before.V && MathF.Abs(now.X - before.X) < LeastWay && MathF.Abs(now.Y - before.Y) < LeastWay
        && (now.Colour == before.Colour || IsNear(now.Colour, before.Colour));

    private static bool IsNear(uint colour, uint other)
    {
        for (var shift = 0; shift < 32; shift += 8)
            if (Math.Abs((int)(colour >> shift & 255) - (int)(other >> shift & 255)) >= LeastShade)
                return false;
        return true;
    }
}
