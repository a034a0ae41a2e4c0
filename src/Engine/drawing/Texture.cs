using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using Raylib_cs;
using SkiaSharp;

namespace Quorvex;

/// <summary>
/// Pixels that can be read, set and drawn. The window copies them to the graphics card when they are first drawn
/// and after each change; without a window they stay in memory.
/// </summary>
public sealed class Texture
{
    private static readonly ConcurrentQueue<uint> Discarded = new();
    private static int made;
    private SKBitmap? pixels;
    private uint handle;
    private int window;
    private bool isOwner;

    public Texture(int width, int height) : this(new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul)))
    {
    }

    private Texture(SKBitmap bitmap)
    {
        pixels = bitmap;
        (Width, Height) = (bitmap.Width, bitmap.Height);
    }

    /// <summary>Wraps what the graphics card holds already, such as a camera's picture, which lies upside down.</summary>
    internal Texture(uint handle, int width, int height, bool upsideDown)
    {
        (this.handle, window, Width, Height, UpsideDown) = (handle, Windows, width, height, upsideDown);
    }

    public string Name { get; set; } = "";
    public int Width { get; }
    public int Height { get; }

    /// <summary>Blends between pixels when drawn larger or smaller.</summary>
    public bool Smooth { get; set; } = true;

    /// <summary>A pixel, counted from the bottom left.</summary>
    public Color this[int x, int y]
    {
        get
        {
            if (pixels is null || x < 0 || y < 0 || x >= Width || y >= Height)
                return Color.Clear;
            var color = pixels.GetPixel(x, Height - 1 - y);
            return new(color.Red / 255f, color.Green / 255f, color.Blue / 255f, color.Alpha / 255f);
        }
        set
        {
            if (pixels is null || x < 0 || y < 0 || x >= Width || y >= Height)
                return;
            pixels.SetPixel(x, Height - 1 - y, value.ToSkia());
            Changed = true;
            Edits++;
        }
    }

    /// <summary>Reads a PNG, JPEG or WebP picture; null when the bytes are none.</summary>
    public static Texture? Read(ReadOnlySpan<byte> file)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec is null)
            return null;
        var bitmap = new SKBitmap(new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        if (codec.GetPixels(bitmap.Info, bitmap.GetPixels()) is SKCodecResult.Success or SKCodecResult.IncompleteInput)
            return new Texture(bitmap);
        bitmap.Dispose();
        return null;
    }

    /// <summary>The picture in another size; <see cref="Smooth"/> tells whether its pixels blend.</summary>
    public Texture Scaled(int width, int height)
    {
        var scaled = new Texture(width, height) { Name = Name, Smooth = Smooth };
        // Blended pixels lie between the middles of the outer ones.
        var (stepX, stepY) = Smooth ? ((Width - 1f) / width, (Height - 1f) / height) : ((float)Width / width, (float)Height / height);
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
                scaled[x, y] = Smooth ? Blend(x * stepX, y * stepY) : this[(int)(x * stepX), (int)(y * stepY)];
        return scaled;
    }

    /// <summary>Also of what only the graphics card holds.</summary>
    public byte[] ToPng()
    {
        if (pixels is null && Handle != 0)
        {
            var copy = ReadBack();
            var png = copy.ToPng();
            copy.Destroy();
            return png;
        }
        using var data = pixels?.Encode(SKEncodedImageFormat.Png, 100);
        return data?.ToArray() ?? [];
    }

    /// <summary>Writes it under its name into a folder of the player's data.</summary>
    public void Save(string folder)
    {
        var place = Path.Combine(Platform.DataFolder, folder);
        Directory.CreateDirectory(place);
        File.WriteAllBytes(Path.Combine(place, Name + ".png"), ToPng());
    }

    ~Texture() => Release();

    /// <summary>Frees the memory; what still shows the texture draws nothing.</summary>
    public void Destroy()
    {
        Release();
        pixels?.Dispose();
        pixels = null;
        IsDestroyed = true;
    }

    public bool IsDestroyed { get; private set; }

    /// <summary>Grows with each window: numbers of the graphics card end with theirs.</summary>
    internal static int Windows { get; set; }

    /// <summary>The graphics card's number for it; 0 before it has been drawn.</summary>
    internal uint Handle => window == Windows ? handle : 0;

    /// <summary>Takes over what the graphics card holds under this number, to free it in the end.</summary>
    internal void Own(uint handle)
    {
        Release();
        (this.handle, window, isOwner, Changed) = (handle, Windows, true, false);
    }

    /// <summary>A number that no texture needs any more; the window frees what it stands for.</summary>
    internal static bool TryDiscard(out uint number) => Discarded.TryDequeue(out number);

    /// <summary>Copies pixels of four bytes, whose first row is the upper one.</summary>
    internal static Texture Copy(nint source, int width, int height, bool isOpaque = false)
    {
        using var view = new SKBitmap();
        view.InstallPixels(new SKImageInfo(width, height, SKColorType.Rgba8888, isOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul), source);
        return new(view.Copy());
    }

    internal unsafe Texture ReadBack()
    {
        var held = Rlgl.ReadTexturePixels(Handle, Width, Height, PixelFormat.UncompressedR8G8B8A8);
        var copy = Copy((nint)held, Width, Height);
        NativeMemory.Free(held);
        if (!UpsideDown)
            return copy;
        using var turned = new SKCanvas(copy.pixels);
        using var before = copy.pixels!.Copy();
        turned.Clear();
        turned.Scale(1, -1, 0, Height / 2f);
        turned.DrawBitmap(before, 0, 0, SKSamplingOptions.Default);
        return copy;
    }

    /// <summary>No other texture has the same.</summary>
    internal int Serial { get; } = Interlocked.Increment(ref made);

    /// <summary>Grows whenever the same part of it may show something else.</summary>
    internal int Edits { get; set; }

    internal bool UpsideDown { get; }
    internal bool Changed { get; set; } = true;
    internal SKBitmap? Pixels => pixels;

    private Color Blend(float x, float y)
    {
        var (left, low) = ((int)x, (int)y);
        var (right, high) = (Math.Min(left + 1, Width - 1), Math.Min(low + 1, Height - 1));
        return Color.Lerp(Color.Lerp(this[left, low], this[right, low], x - left), Color.Lerp(this[left, high], this[right, high], x - left), y - low);
    }

    private void Release()
    {
        if (isOwner && Handle != 0)
            Discarded.Enqueue(handle);
        (handle, isOwner) = (0, false);
    }
}
