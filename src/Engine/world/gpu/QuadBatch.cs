using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quorvex;

/// <summary>
/// A flat picture: its middle and half of its axes in pixels (x to the right, y down), and the corners of its texture.
/// </summary>
internal readonly record struct Quad(
    Vector2 Middle, Vector2 X, Vector2 Y, Vector2 TextureFrom, Vector2 TextureTo, PackedColour Colour, PackedColour Effect)
{
    /// <summary>What it covers of a picture so many pixels high, counted from below.</summary>
    public Rect Box(int height)
    {
        var half = Vector2.Abs(X) + Vector2.Abs(Y);
        return new(Middle.X - half.X, height - Middle.Y - half.Y, half.X * 2, half.Y * 2);
    }
}

/// <summary>
/// Collects the flat pictures of a frame and draws them in their order, with one call for each run of equal texture.
/// </summary>
internal sealed class QuadBatch : IDisposable
{
    private const int MostQuads = 4096;

    [StructLayout(LayoutKind.Sequential, Pack = 1)]
    private readonly record struct Corner(Vector2 Place, Vector2 Texture, PackedColour Colour, PackedColour Effect);

    private readonly record struct Run(uint Texture, int First);

    private readonly Corner[] corners = new Corner[MostQuads * 4];
    private readonly List<Run> runs = [];
    private readonly GpuMesh mesh;
    private int count;

    public QuadBatch()
    {
        var order = new ushort[MostQuads * 6];
        for (var i = 0; i < order.Length; i++)
            order[i] = (ushort)(i / 6 * 4 + (i % 6) switch { 0 or 3 => 0, 1 => 1, 2 or 4 => 2, _ => 3 });
        mesh = GpuMesh.Load<Corner>(corners, order,
        [
            new(0, 2, CornerValue.Float, false, 0),
            new(1, 2, CornerValue.Float, false, 8),
            new(3, 4, CornerValue.UnsignedByte, true, 16),
            new(5, 4, CornerValue.UnsignedByte, true, 20),
        ], isChanging: true);
    }

    /// <summary>Beyond the most that fits, pictures are left out.</summary>
    public void Add(uint texture, in Quad quad)
    {
        if (count == MostQuads)
            return;
        if (runs.Count == 0 || runs[^1].Texture != texture)
            runs.Add(new(texture, count));
        var (from, to) = (quad.TextureFrom, quad.TextureTo);
        var four = corners.AsSpan(count++ * 4, 4);
        four[0] = new(quad.Middle - quad.X - quad.Y, from, quad.Colour, quad.Effect);
        four[1] = new(quad.Middle - quad.X + quad.Y, new(from.X, to.Y), quad.Colour, quad.Effect);
        four[2] = new(quad.Middle + quad.X + quad.Y, to, quad.Colour, quad.Effect);
        four[3] = new(quad.Middle + quad.X - quad.Y, new(to.X, from.Y), quad.Colour, quad.Effect);
    }

    /// <summary>Notes what can be seen of it in the window, which has this height.</summary>
    public void AddTo(ChangedAreas changes, int height)
    {
        for (int i = 0, run = 0; i < count; i++)
        {
            if (run + 1 < runs.Count && runs[run + 1].First == i)
                run++;
            var four = corners.AsSpan(i * 4, 4);
            Vector2 low = four[0].Place, high = low;
            foreach (ref readonly var corner in four[1..])
                (low, high) = (Vector2.Min(low, corner.Place), Vector2.Max(high, corner.Place));
            changes.Add(new(low.X, height - high.Y, high.X - low.X, high.Y - low.Y), ChangedAreas.Sum<Corner>(runs[run].Texture, four));
        }
    }

    /// <summary>
    /// Into a picture of the given size; scale 1 / 4 draws everything at a quarter of its size. The batch is empty then, unless it is
    /// kept.
    /// </summary>
    public void Draw(ShaderProgram shader, int width, int height, float scale = 1, bool keeps = false)
    {
        if (count == 0)
            return;
        mesh.Update<Corner>(corners.AsSpan(0, count * 4));
        shader.Use();
        shader.Set("canvas", new Vector2(width, height) / scale);
        for (var i = 0; i < runs.Count; i++)
        {
            var end = i + 1 < runs.Count ? runs[i + 1].First : count;
            Rlgl.EnableTexture(runs[i].Texture);
            mesh.Draw(runs[i].First * 6, (end - runs[i].First) * 6);
        }
        Rlgl.DisableVertexArray();
        if (!keeps)
            Clear();
    }

    public void Clear()
    {
        runs.Clear();
        count = 0;
    }

    public void Dispose() => mesh.Dispose();
}
