using System.Numerics;
using System.Runtime.InteropServices;

namespace Quorvex;

[StructLayout(LayoutKind.Sequential)]
internal struct Vertex
{
    public float X, Y, U, V;
    public uint Colour;
}

/// <summary>Quads that share a texture, a clip and a shader: one call draws them.</summary>
/// <param name="IsExact">Each pixel shows one of the texture's, so that nothing has to be blended.</param>
internal record struct Batch(Texture Texture, Rect Clip, Tone Tone, bool IsExact, int First, int Count);

/// <summary>A blurred picture of all that was drawn before the batch of this number, or a plain one that hides it.</summary>
/// <param name="Picture">Holds the blurred picture once the window has taken it.</param>
/// <param name="IsDue">It has to be taken anew.</param>
/// <param name="IsSolid">It hides what lies behind, which need not be drawn.</param>
internal readonly record struct Veil(Texture? Picture, int Batch, bool IsDue, bool IsSolid);

/// <summary>
/// What the canvases draw in a frame, as plain quads in window pixels, y up. Each quad joins the batch of its texture
/// where nothing that it covers comes later, since each change of texture costs more than many quads.
/// </summary>
internal sealed class DrawList
{
    private Quad[] quads = new Quad[1024];
    private Vertex[] vertices = [];
    private Rect[] boxes = [];
    private Batch[] batches = new Batch[64];
    private readonly List<Veil> veils = [];
    private int batchCount, firstOpen;

    public int Quads { get; private set; }
    public List<Veil> Veils => veils;
    public ReadOnlySpan<Batch> Batches => batches.AsSpan(0, batchCount);

    /// <summary>Four corners a quad, batch by batch, once <see cref="Finish"/> has been called.</summary>
    public ReadOnlySpan<Vertex> Vertices => vertices.AsSpan(0, Quads * 4);

    /// <summary>What each quad can cover, in the same order.</summary>
    public ReadOnlySpan<Rect> Boxes => boxes.AsSpan(0, Quads);

    /// <summary>All batches before this one are hidden.</summary>
    public int FirstShown
    {
        get
        {
            var first = 0;
            foreach (var veil in veils)
                if (veil.IsSolid)
                    first = veil.Batch;
            return first;
        }
    }

    /// <summary>Whatever lies behind all canvases is hidden.</summary>
    public bool HidesWorld => veils.Exists(static veil => veil.IsSolid) && !HasDueVeil;

    /// <summary>A picture of what lies behind has to be taken.</summary>
    public bool HasDueVeil => veils.Exists(static veil => veil.IsDue);

    /// <summary>Nothing outside is drawn.</summary>
    public Rect Clip { get; set; }

    /// <summary>What is drawn fades away towards these edges.</summary>
    public SoftEdges Soft { get; set; }

    public Tone Tone { get; set; }

    public void Clear(Rect window)
    {
        (Quads, batchCount, firstOpen, Clip, Tone, Soft) = (0, 0, 0, window, Tone.Full, default);
        veils.Clear();
    }

    /// <summary>Spreads a blurred picture of all that was drawn so far over the window.</summary>
    public void AddVeil(Texture picture, Rect window, uint colour, bool isDue)
    {
        firstOpen = batchCount;
        veils.Add(new Veil(picture, batchCount, isDue, colour >> 24 == 255));
        var clip = Clip;
        Clip = window;
        Add(picture, Matrix3x2.Identity, window, new Rect(0, 0, picture.Width, picture.Height), colour);
        Clip = clip;
    }

    /// <summary>What comes next hides all that was drawn so far, which the window then leaves out.</summary>
    public void Cover()
    {
        firstOpen = batchCount;
        veils.Add(new Veil(null, batchCount, IsDue: false, IsSolid: true));
    }

    /// <param name="texture">The texture to draw from.</param>
    /// <param name="place">From the target's units to window pixels.</param>
    /// <param name="target">The rectangle to cover.</param>
    /// <param name="source">The texture's part, in its pixels, counted from the top.</param>
    /// <param name="colour">Multiplied by alpha already.</param>
    public void Add(Texture texture, in Matrix3x2 place, Rect target, Rect source, uint colour)
    {
        var box = target.Transform(place).Cut(Clip);
        if (colour == 0 || box.Width <= 0 || box.Height <= 0)
            return;
        var batch = Join(texture, box, IsExact(place, target, source));
        if (Soft.Touches(box) && place is { M12: 0, M21: 0 })
            AddSoft(batch, box, place, target, source, colour);
        else
            Add(new Quad(batch, box, place, target, source, new(colour, colour, colour, colour)));
    }

    /// <summary>Puts the corners in order.</summary>
    public void Finish()
    {
        if (boxes.Length < Quads)
            (vertices, boxes) = (new Vertex[quads.Length * 4], new Rect[quads.Length]);
        var next = 0;
        foreach (ref var batch in batches.AsSpan(0, batchCount))
            (batch.First, next, batch.Count) = (next, next + batch.Count, 0);
        foreach (ref readonly var quad in quads.AsSpan(0, Quads))
        {
            ref var batch = ref batches[quad.Batch];
            var place = batch.First + batch.Count++;
            boxes[place] = quad.Box;
            quad.Write(vertices.AsSpan(place * 4, 4), batch.Texture);
        }
    }

    private void Add(in Quad quad)
    {
        if (Quads == quads.Length)
            Array.Resize(ref quads, Quads * 2);
        quads[Quads++] = quad;
    }

    /// <summary>Cuts a picture where the fading begins, so that its corners can have the right strength.</summary>
    private void AddSoft(int batch, Rect box, in Matrix3x2 place, Rect target, Rect source, uint colour)
    {
        var whole = target.Transform(place);
        Span<float> across = stackalloc float[4], up = stackalloc float[4];
        var (columns, rows) = (Soft.CutAcross(whole, across), Soft.CutUp(whole, up));
        batches[batch].Count += (columns - 1) * (rows - 1) - 1;
        for (var row = 0; row < rows - 1; row++)
            for (var column = 0; column < columns - 1; column++)
            {
                var part = new Rect(across[column], up[row], across[column + 1] - across[column], up[row + 1] - up[row]);
                var (left, top) = ((part.X - whole.X) / whole.Width, (whole.Top - part.Top) / whole.Height);
                var own = new Rect(source.X + left * source.Width, source.Y + top * source.Height,
                    part.Width / whole.Width * source.Width, part.Height / whole.Height * source.Height);
                Add(new Quad(batch, box, Matrix3x2.Identity, part, own, Soft.Fade(part, colour)));
            }
    }

    private static bool IsExact(in Matrix3x2 place, Rect target, Rect source) =>
        source.Size == Vector2.Zero || (place.IsIdentity && IsExact(target.Width, source.Width, target.X - source.X)
            && IsExact(target.Height, source.Height, target.Top + source.Y));

    private static bool IsExact(float length, float own, float shift) => own == 0 || (own == length && shift == MathF.Round(shift));

    private int Join(Texture texture, Rect box, bool isExact)
    {
        var first = firstOpen;
        for (var i = Quads - 1; i >= 0; i--)
            if (quads[i].Batch > first && quads[i].Box.Overlaps(box))
                first = quads[i].Batch;
        for (var i = first; i < batchCount; i++)
            if (batches[i].Texture == texture && batches[i].IsExact == isExact && batches[i].Clip == Clip && batches[i].Tone == Tone)
            {
                batches[i].Count++;
                return i;
            }
        if (batchCount == batches.Length)
            Array.Resize(ref batches, batchCount * 2);
        batches[batchCount] = new Batch(texture, Clip, Tone, isExact, 0, 1);
        return batchCount++;
    }

    private readonly record struct Quad(int Batch, Rect Box, Matrix3x2 Place, Rect Target, Rect Source, CornerColours Colours)
    {
        public void Write(Span<Vertex> to, Texture texture)
        {
            var (u0, u1) = (Source.X / texture.Width, Source.Right / texture.Width);
            var (v0, v1) = (Source.Y / texture.Height, Source.Top / texture.Height);
            if (texture.UpsideDown)
                (v0, v1) = (1 - v0, 1 - v1);
            to[0] = Corner(Target.X, Target.Top, u0, v0, Colours.TopLeft);
            to[1] = Corner(Target.Right, Target.Top, u1, v0, Colours.TopRight);
            to[2] = Corner(Target.Right, Target.Y, u1, v1, Colours.BottomRight);
            to[3] = Corner(Target.X, Target.Y, u0, v1, Colours.BottomLeft);
        }

        private Vertex Corner(float x, float y, float u, float v, uint colour)
        {
            var point = Vector2.Transform(new(x, y), Place);
            return new() { X = point.X, Y = point.Y, U = u, V = v, Colour = colour };
        }
    }
}
