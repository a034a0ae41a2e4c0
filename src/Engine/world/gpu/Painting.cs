/*
 * Paints bitmaps in memory, band by band in parallel, and makes textures of them in a separate
 * step, because only the upload needs the thread of the graphics context. SVG files become
 * recorded pictures that can be drawn on a canvas.
 */
using Raylib_cs;
using SkiaSharp;
using Svg.Skia;

namespace Quorvex;

/// <summary>Paints with Skia, on any thread, and brings the result onto the graphics card.</summary>
internal static unsafe class Painting
{
    /// <summary>Several threads paint a part of the picture each.</summary>
    public static SKBitmap Paint(int width, int height, Action<SKCanvas> paint)
    {
        const int bands = 6;
        var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        // The action runs once for each band, possibly at the same time, so it must bear
        // concurrent calls and paint the whole picture each time; the band's canvas cuts off the
        // rest.
        Parallel.For(0, bands, band =>
        {
            // Each band ends where the next begins: a height of 100 gives 0 to 16, 16 to 33 and at
            // last 83 to 100.
            var (top, bottom) = (height * band / bands, height * (band + 1) / bands);
            using var part = new SKBitmap();
            // The part borrows the rows of the big bitmap, so nothing has to be copied together
            // afterwards.
            part.InstallPixels(bitmap.Info.WithSize(width, bottom - top), bitmap.GetPixels() + top * bitmap.RowBytes, bitmap.RowBytes);
            using var canvas = new SKCanvas(part);
            canvas.Translate(0, -top);
            paint(canvas);
        });
        return bitmap;
    }

    /// <summary>
    /// Expects the pixel format that Paint makes, with rows that follow each other without padding.
    /// </summary>
    public static Texture2D Upload(SKBitmap bitmap)
    {
        var texture = new Texture2D
        {
            Id = Rlgl.LoadTexture((void*)bitmap.GetPixels(), bitmap.Width, bitmap.Height, PixelFormat.UncompressedR8G8B8A8, 1),
            Width = bitmap.Width,
            Height = bitmap.Height,
            Mipmaps = 1,
            Format = PixelFormat.UncompressedR8G8B8A8,
        };
        Raylib.SetTextureFilter(texture, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(texture, TextureWrap.Clamp);
        return texture;
    }

    /// <summary>An SVG file of the art folder; a missing one is empty.</summary>
    public static SKPicture Read(ArtFolder art, string file) => art.Try(file, _ => Parse(art.ReadText(file), file)) ?? Empty();

    private static SKPicture Parse(string text, string file)
    {
        using var svg = new SKSvg();
        var picture = svg.FromSvg(text) ?? throw new ArtException(new(file, 1, "It is no picture."));
        using var recorder = new SKPictureRecorder(); // the SKSvg owns its picture
        recorder.BeginRecording(picture.CullRect).DrawPicture(picture);
        return recorder.EndRecording();
    }

    private static SKPicture Empty()
    {
        using var recorder = new SKPictureRecorder();
        recorder.BeginRecording(new SKRect(0, 0, 4, 4));
        return recorder.EndRecording();
    }
}
