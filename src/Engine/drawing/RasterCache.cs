using System.Diagnostics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Quorvex;

/// <summary>A picture at one pixel size, and where it lies.</summary>
/// <param name="Left">Distance from the picture's own corner to the left edge of its paint, in pixels.</param>
/// <param name="Top">The same from the top edge, downwards.</param>
internal sealed record Raster(RasterPage Page, int X, int Y, int Width, int Height, int Left, int Top);

/// <summary>
/// Bakes pictures at the exact pixel size when they are first asked for, so that they are drawn 1:1 and stay sharp.
/// Workers paint; the main thread copies to the graphics card. Texts have pages of their own, since they come and go.
/// </summary>
/// <param name="upload">Copies pixels into a page, at the given place.</param>
/// <param name="mostArt">Pixels that drawings may take. What a frame shows stays, however much it is.</param>
/// <param name="mostText">The same for texts.</param>
internal sealed class RasterCache(Action<Texture, SKPointI, SKBitmap> upload, int mostArt = 16 << 20, int mostText = 6 << 20)
{
    /// <summary>What a frame may spend on pictures that it does not need yet.</summary>
    private static readonly TimeSpan AheadTime = TimeSpan.FromMilliseconds(3);

    /// <summary>What was asked for no longer ago is still in use.</summary>
    public const int UsedFrames = 32;

    /// <summary>What one worker paints of a scene.</summary>
    private const int BandPixels = 1 << 18;

    /// <summary>Clear pixels all around a picture. The outermost are not drawn, but blended in where it is drawn larger.</summary>
    private const int Rim = 2, Unseen = 1;

    private readonly Dictionary<Key, Raster> rasters = [];
    private readonly Dictionary<Key, Task<Painted>> pending = [], ahead = [];
    private readonly List<RasterPage> art = [], text = [];

    /// <summary>The picture, or null while it still has to be baked: <see cref="Bake"/> does that.</summary>
    /// <param name="width">Width in pixels.</param>
    /// <param name="height">Height in pixels.</param>
    /// <param name="scale">Pixels in a unit of the picture.</param>
    public Raster? Find(IPicture picture, int width, int height, float scale)
    {
        var key = new Key(picture, width, height, scale);
        if (rasters.TryGetValue(key, out var raster))
        {
            raster.Page.LastFrame = Frame;
            return raster;
        }
        Ask(key);
        IsMissing = true;
        return null;
    }

    /// <summary>This frame has asked for a picture that is not painted yet.</summary>
    public bool IsMissing { get; private set; }

    /// <summary>While set, what is asked for is only needed later: no frame waits for it.</summary>
    public bool IsAhead { get; set; }

    /// <summary>Finishes all that was asked for; false when there was nothing to do.</summary>
    public bool Bake()
    {
        if (pending.Count == 0)
            return false;
        foreach (var (key, job) in pending)
            Keep(key, job.GetAwaiter().GetResult());
        pending.Clear();
        return true;
    }

    /// <summary>Takes some of what has been painted ahead by now.</summary>
    public void NextFrame()
    {
        Frame++;
        IsMissing = false;
        var start = Stopwatch.GetTimestamp();
        foreach (var (key, job) in ahead)
            if (Stopwatch.GetElapsedTime(start) > AheadTime)
                break;
            else if (job.IsCompleted && ahead.Remove(key))
                Keep(key, job.GetAwaiter().GetResult());
    }

    public long Frame { get; private set; }

    /// <summary>All pictures that were ever made; some may have taken the place of others.</summary>
    public long Baked { get; private set; }

    /// <summary>Forgets all pictures, as after a change of the window's size or the fonts.</summary>
    public void Clear()
    {
        rasters.Clear();
        foreach (var job in ahead.Values) // some are still at work
            job.ContinueWith(static done => done.Result.Pixels.Dispose(), TaskContinuationOptions.OnlyOnRanToCompletion);
        ahead.Clear();
        foreach (var page in art.Concat(text))
            page.Texture.Destroy();
        art.Clear();
        text.Clear();
    }

    private void Ask(Key key)
    {
        if (pending.ContainsKey(key))
            return;
        if (!ahead.Remove(key, out var job))
            job = Task.Run(() => Paint(key));
        (IsAhead ? ahead : pending)[key] = job;
    }

    private void Keep(in Key key, Painted painted)
    {
        var (page, place) = Place(key.Picture.IsText ? text : art, painted.Pixels.Width, painted.Pixels.Height);
        upload(page.Texture, place, painted.Pixels);
        Baked++;
        rasters[key] = new Raster(page, place.X + Unseen, place.Y + Unseen, painted.Pixels.Width - 2 * Unseen, painted.Pixels.Height - 2 * Unseen,
            painted.Left, painted.Top);
        painted.Pixels.Dispose();
    }

    private (RasterPage Page, SKPointI Place) Place(List<RasterPage> pages, int width, int height)
    {
        foreach (var page in pages)
            if (page.TryTake(width, height, out var place))
                return Use(page, place);

        var added = new RasterPage(width, height);
        MakeRoom(pages, (pages == text ? mostText : mostArt) - added.Pixels);
        pages.Add(added);
        return added.TryTake(width, height, out var corner)
            ? Use(added, corner)
            : throw new InvalidOperationException($"a picture of {width} x {height} pixels does not fit a page");
    }

    private (RasterPage, SKPointI) Use(RasterPage page, SKPointI place)
    {
        page.LastFrame = Frame;
        return (page, place);
    }

    /// <summary>Gives up what has been out of use longest; it comes back when it is drawn again.</summary>
    private void MakeRoom(List<RasterPage> pages, int most)
    {
        while (pages.Sum(static page => page.Pixels) > most && pages.MinBy(static page => page.LastFrame) is { } oldest && oldest.LastFrame < Frame - UsedFrames)
        {
            pages.Remove(oldest);
            foreach (var (key, raster) in rasters)
                if (raster.Page == oldest)
                    rasters.Remove(key);
            oldest.Texture.Destroy();
        }
    }

    private static Painted Paint(Key key)
    {
        var size = new SKSize(key.Width / key.Scale, key.Height / key.Scale);
        var ink = key.Picture.Ink(size);
        var box = new SKRectI(
            (int)MathF.Floor(ink.Left * key.Scale), (int)MathF.Floor(ink.Top * key.Scale),
            (int)MathF.Ceiling(ink.Right * key.Scale), (int)MathF.Ceiling(ink.Bottom * key.Scale));
        box.Right = Math.Clamp(box.Right, box.Left + 1, box.Left + RasterPage.LargestSide - 2 * Rim);
        box.Bottom = Math.Clamp(box.Bottom, box.Top + 1, box.Top + RasterPage.LargestSide - 2 * Rim);

        using var whole = new SKBitmap(new SKImageInfo(box.Width, box.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        whole.Erase(SKColors.Transparent);
        var bands = key.Picture.IsScene ? 1 + box.Width * box.Height / BandPixels : 1;
        Parallel.For(0, bands, PaintBand);

        var used = Used(whole);
        var pixels = CopyWithRim(whole, used);
        return new Painted(pixels, box.Left + used.Left - Rim + Unseen, box.Top + used.Top - Rim + Unseen);

        void PaintBand(int band)
        {
            var (top, bottom) = (box.Height * band / bands, box.Height * (band + 1) / bands);
            using var part = new SKBitmap();
            whole.ExtractSubset(part, new(0, top, box.Width, bottom));
            using var canvas = new SKCanvas(part);
            canvas.Translate(-box.Left, -box.Top - top);
            canvas.Scale(key.Scale);
            try
            {
                key.Picture.Paint(canvas, size);
            }
            catch (FormatException mistake) // a damaged outline: what is painted so far remains
            {
                Log.Exception(mistake);
            }
        }
    }

    // Clear borders cost time at every drawing.
    private static SKRectI Used(SKBitmap bitmap)
    {
        var (width, height) = (bitmap.Width, bitmap.Height);
        var pixels = MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());
        var (top, bottom) = (0, height);
        while (top < height - 1 && !pixels.Slice(top * width, width).ContainsAnyExcept(0u))
            top++;
        while (bottom > top + 1 && !pixels.Slice((bottom - 1) * width, width).ContainsAnyExcept(0u))
            bottom--;
        var (left, right) = (width, 0);
        for (var y = top; y < bottom; y++)
        {
            var row = pixels.Slice(y * width, width);
            if (row[..left].IndexOfAnyExcept(0u) is var first and >= 0)
                left = first;
            if (row[right..].LastIndexOfAnyExcept(0u) is var last and >= 0)
                right += last + 1;
        }
        return left < right ? new(left, top, right, bottom) : new(0, 0, 1, 1);
    }

    // The clear rim keeps neighbours on the page out of pictures that are drawn larger or turned, and what lay there before.
    private static SKBitmap CopyWithRim(SKBitmap from, SKRectI part)
    {
        var to = new SKBitmap(new SKImageInfo(part.Width + 2 * Rim, part.Height + 2 * Rim, SKColorType.Rgba8888, SKAlphaType.Premul));
        to.Erase(SKColors.Transparent);
        var source = from.GetPixelSpan();
        var target = to.GetPixelSpan();
        for (var y = 0; y < part.Height; y++)
            source.Slice(((part.Top + y) * from.Width + part.Left) * 4, part.Width * 4).CopyTo(target[(((y + Rim) * to.Width + Rim) * 4)..]);
        return to;
    }

    private readonly record struct Key(IPicture Picture, int Width, int Height, float Scale);

    private sealed record Painted(SKBitmap Pixels, int Left, int Top);
}
