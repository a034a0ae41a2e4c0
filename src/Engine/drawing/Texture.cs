using System.Collections.Concurrent;
using SkiaSharp;

namespace Quorvex;

/// <summary>
/// Pixels that can be read, set and drawn. The window copies them to the graphics card when they are first drawn
/// and after each change; without a window they stay in memory.
/// </summary>
public sealed class Texture
{
    private static readonly ConcurrentQueue<uint> Discarded = new();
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

    public byte[] ToPng()
    {
        using var data = pixels?.Encode(SKEncodedImageFormat.Png, 100);
        return data?.ToArray() ?? [];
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

    internal bool UpsideDown { get; }
    internal bool Changed { get; set; } = true;
    internal SKBitmap? Pixels => pixels;

    private void Release()
    {
        if (isOwner && Handle != 0)
            Discarded.Enqueue(handle);
        (handle, isOwner) = (0, false);
    }
}
