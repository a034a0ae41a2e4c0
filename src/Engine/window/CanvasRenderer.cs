using System.Numerics;
using System.Text;
using Raylib_cs;
using SkiaSharp;

namespace Quorvex;

/// <summary>Sends a draw list to the graphics card: one copy of all corners, one call for each batch.</summary>
internal sealed unsafe class CanvasRenderer : IDisposable
{
    private const int MostQuads = 16384; // what 16-bit indices reach
    private const int Float = 0x1406, Byte = 0x1401;

    private const string VertexCode = """
        #version 330
        in vec2 vertexPosition;
        in vec2 vertexTexCoord;
        in vec4 vertexColor;
        uniform mat4 toClip;
        out vec2 place;
        out vec4 tint;
        void main()
        {
            place = vertexTexCoord;
            tint = vertexColor;
            gl_Position = toClip * vec4(vertexPosition, 0.0, 1.0);
        }
        """;

    private const string FragmentCode = """
        #version 330
        in vec2 place;
        in vec4 tint;
        uniform sampler2D texture0;
        out vec4 result;
        void main() { result = texture(texture0, place) * tint; }
        """;

    private const string ExactCode = """
        #version 330
        in vec2 place;
        in vec4 tint;
        uniform sampler2D texture0;
        out vec4 result;
        void main() { result = texelFetch(texture0, ivec2(place * vec2(textureSize(texture0, 0))), 0) * tint; }
        """;

    /// <summary>By tone.</summary>
    private readonly uint[] shaders = [Load(FragmentCode), Load(Toned("0.6", "0.8")), Load(Toned("0.0", "1.0"))];

    /// <summary>In full colour, where each pixel shows one of the texture's: without a graphics card this takes a third less.</summary>
    private readonly uint exact = Load(ExactCode);
    private readonly uint array, corners, order;

    private readonly VeilPainter veils;

    public CanvasRenderer()
    {
        veils = new VeilPainter((list, width, height) => Draw(list, 0, list.Batches.Length, FromPixels(width, height), new Rect(0, 0, width, height)));
        array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        corners = Rlgl.LoadVertexBuffer(null, MostQuads * 4 * sizeof(Vertex), true);
        Attribute(0, 2, Float, share: false, 0);
        Attribute(1, 2, Float, share: false, 8);
        Attribute(3, 4, Byte, share: true, 16);
        var indices = new ushort[MostQuads * 6];
        ReadOnlySpan<byte> quad = [0, 3, 1, 1, 3, 2];
        for (var i = 0; i < indices.Length; i++)
            indices[i] = (ushort)(i / 6 * 4 + quad[i % 6]);
        fixed (ushort* first = indices)
            order = Rlgl.LoadVertexBufferElement(first, indices.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
    }

    /// <summary>Draws over what is there. Quads beyond the most that fit are left out.</summary>
    /// <param name="list">What to draw.</param>
    /// <param name="width">Width of the target.</param>
    /// <param name="height">Height of the target.</param>
    /// <param name="isOverWorld">The screen shows the world already, which is also seen through veils.</param>
    public void Draw(DrawList list, int width, int height, bool isOverWorld = false)
    {
        var first = 0;
        foreach (var veil in list.Veils)
        {
            if (veil.IsDue)
                TakeVeil(list, first, veil, width, height, isOverWorld);
            if (veil.IsSolid)
                first = veil.Batch;
        }
        Draw(list, first, list.Batches.Length, FromPixels(width, height), new Rect(0, 0, width, height));
    }

    /// <summary>Draws only some areas anew, whatever they show.</summary>
    /// <param name="list">All that is to be seen.</param>
    /// <param name="width">Width of the target.</param>
    /// <param name="height">Height of the target.</param>
    /// <param name="areas">Of whole pixels; they don't overlap.</param>
    /// <param name="isOverWorld">They show the world already.</param>
    public void Draw(DrawList list, int width, int height, List<Rect> areas, bool isOverWorld = false)
    {
        var toClip = FromPixels(width, height);
        Begin(list);
        foreach (var area in areas)
        {
            Cut(area);
            if (!isOverWorld)
                Rlgl.ClearScreenBuffers();
            DrawBatches(list, list.FirstShown, list.Batches.Length, toClip, area);
        }
        Rlgl.DisableScissorTest();
        End();
    }

    /// <summary>Draws a canvas that lies in the world. There nothing is clipped.</summary>
    /// <param name="list">What it shows, in its pixels.</param>
    /// <param name="toClip">From its pixels to clip space.</param>
    public void Draw(DrawList list, in Matrix4x4 toClip) => Draw(list, 0, list.Batches.Length, toClip, null);

    private void TakeVeil(DrawList list, int first, Veil veil, int width, int height, bool isOverWorld) =>
        veils.Take(veil.Picture!, width, height, isOverWorld, () => Draw(list, first, veil.Batch, FromPixels(width, height), new Rect(0, 0, width, height)));

    private void Draw(DrawList list, int from, int to, in Matrix4x4 toClip, Rect? area)
    {
        if (list.Quads == 0)
            return;
        Begin(list);
        DrawBatches(list, from, to, toClip, area);
        if (area is not null)
            Rlgl.DisableScissorTest();
        End();
    }

    private void Begin(DrawList list)
    {
        while (Texture.TryDiscard(out var handle))
            Rlgl.UnloadTexture(handle);
        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableDepthTest();
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.EnableVertexArray(array);
        fixed (Vertex* corner = list.Vertices)
            Rlgl.UpdateVertexBuffer(corners, corner, Math.Min(list.Quads, MostQuads) * 4 * sizeof(Vertex), 0);
    }

    /// <param name="list">Its corners are on the graphics card.</param>
    /// <param name="from">The first batch.</param>
    /// <param name="to">The batch after the last.</param>
    /// <param name="toClip">From pixels to clip space.</param>
    /// <param name="area">Nothing outside is drawn; null cuts nothing off.</param>
    private void DrawBatches(DrawList list, int from, int to, in Matrix4x4 toClip, Rect? area)
    {
        var (clip, used) = (default(Rect), 0u);
        foreach (ref readonly var batch in list.Batches[from..to])
        {
            var (first, end) = (batch.First, Math.Min(batch.First + batch.Count, MostQuads));
            if (area is { } window)
            {
                while (first < end && !list.Boxes[first].Overlaps(window))
                    first++;
                while (first < end && !list.Boxes[end - 1].Overlaps(window))
                    end--;
                if (first < end && batch.Clip.Cut(window) is var cut && cut != clip)
                    Cut(clip = cut);
            }
            if (first >= end)
                continue;
            var shader = batch is { IsExact: true, Tone: Tone.Full } && area is not null ? exact : shaders[(int)batch.Tone];
            if (shader != used)
                Use(used = shader, toClip);
            Rlgl.EnableTexture(Prepare(batch.Texture));
            Rlgl.DrawVertexArrayElements(first * 6, (end - first) * 6, null);
        }
    }

    private static void End()
    {
        Rlgl.DisableTexture();
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableBackfaceCulling();
    }

    /// <summary>Copies pixels into a part of a texture.</summary>
    public static void Upload(Texture texture, SKPointI place, SKBitmap pixels) =>
        Rlgl.UpdateTexture(Prepare(texture), place.X, place.Y, pixels.Width, pixels.Height, PixelFormat.UncompressedR8G8B8A8, (void*)pixels.GetPixels());

    /// <summary>The graphics card's number for a texture, whose latest pixels are there.</summary>
    public static uint Prepare(Texture texture)
    {
        var pixels = texture.Pixels;
        if (texture.Handle == 0)
        {
            texture.Own(Rlgl.LoadTexture(
                pixels is null ? null : (void*)pixels.GetPixels(), texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8, 1));
            var filter = texture.Smooth ? Rlgl.TEXTURE_FILTER_LINEAR : Rlgl.TEXTURE_FILTER_NEAREST;
            Rlgl.TextureParameters(texture.Handle, Rlgl.TEXTURE_MIN_FILTER, filter);
            Rlgl.TextureParameters(texture.Handle, Rlgl.TEXTURE_MAG_FILTER, filter);
        }
        else if (texture.Changed && pixels is not null)
            Rlgl.UpdateTexture(texture.Handle, 0, 0, texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8, (void*)pixels.GetPixels());
        texture.Changed = false;
        return texture.Handle;
    }

    public void Dispose()
    {
        veils.Dispose();
        Rlgl.UnloadVertexArray(array);
        Rlgl.UnloadVertexBuffer(corners);
        Rlgl.UnloadVertexBuffer(order);
        foreach (var shader in shaders)
            Rlgl.UnloadShaderProgram(shader);
        Rlgl.UnloadShaderProgram(exact);
    }

    /// <summary>Keeps these shares of colour and brightness. Its grey is that of lavender, as on buttons that are off.</summary>
    private static string Toned(string colour, string light) => $$"""
        #version 330
        in vec2 place;
        in vec4 tint;
        uniform sampler2D texture0;
        out vec4 result;
        void main()
        {
            vec4 full = texture(texture0, place) * tint;
            vec3 grey = vec3(0.93, 0.9, 1.0) * dot(full.rgb, vec3(0.3, 0.59, 0.11));
            result = vec4(mix(grey, full.rgb, {{colour}}) * {{light}}, full.a);
        }
        """;

    private static uint Load(string fragmentCode)
    {
        fixed (byte* vertex = Encoding.UTF8.GetBytes(VertexCode + '\0'), fragment = Encoding.UTF8.GetBytes(fragmentCode + '\0'))
            return Rlgl.LoadShaderCode((sbyte*)vertex, (sbyte*)fragment);
    }

    private static Matrix4x4 FromPixels(int width, int height) =>
        Matrix4x4.CreateScale(2f / width, 2f / height, 1) * Matrix4x4.CreateTranslation(-1, -1, 0);

    private static void Use(uint program, in Matrix4x4 toClip)
    {
        Rlgl.EnableShader(program);
        fixed (byte* name = "toClip\0"u8)
            Rlgl.SetUniformMatrix(Rlgl.GetLocationUniform(program, (sbyte*)name), Matrix4x4.Transpose(toClip));
    }

    /// <summary>Nothing outside is drawn.</summary>
    public static void Cut(Rect clip)
    {
        Rlgl.EnableScissorTest();
        var (x, y) = ((int)MathF.Round(clip.X), (int)MathF.Round(clip.Y));
        Rlgl.Scissor(x, y, (int)MathF.Round(clip.Right) - x, (int)MathF.Round(clip.Top) - y);
    }

    private static void Attribute(uint place, int parts, int type, bool share, int offset)
    {
        Rlgl.SetVertexAttribute(place, parts, type, share, sizeof(Vertex), offset);
        Rlgl.EnableVertexAttribute(place);
    }
}
