using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quorvex;

/// <summary>
/// Keeps what the canvases show, so that the next frame only draws what looks different. Where much does, drawing everything
/// straight to the screen is cheaper.
/// </summary>
internal sealed class KeptPicture(CanvasRenderer canvas) : IDisposable
{
    /// <summary>The share of the window up to which parts are drawn.</summary>
    private const float MostChanged = .6f;

    /// <summary>So many frames are drawn whole in a new size: after the first the driver may go over to another buffer.</summary>
    private const int Settling = 2;

    /// <summary>Without a graphics card each frame goes on in the picture of the one before, so that nothing has to be copied.</summary>
    private readonly bool isScreen = Gl.Renderer.Contains("llvmpipe", StringComparison.Ordinal) && ScreenLasts();

    private readonly ChangedAreas changes = new();
    private RenderTarget? picture;
    private bool isStale = true;
    private (int Width, int Height) size;
    private int settling;

    /// <summary>Draws a frame. Nothing may lie behind it.</summary>
    public void Draw(DrawList list, int width, int height)
    {
        if (size != (width, height))
            (size, settling) = ((width, height), Settling);
        if (settling > 0)
            (settling, isStale) = (settling - 1, true);
        var areas = changes.Find(list, width, height);
        var changed = 0f;
        foreach (var area in areas)
            changed += area.Width * area.Height;
        if (changed > MostChanged * width * height || list.HasDueVeil)
        {
            isStale = !isScreen;
            Rlgl.ClearScreenBuffers();
            canvas.Draw(list, width, height);
            return;
        }
        if (!isScreen && (picture?.Width != width || picture.Height != height))
        {
            picture?.Dispose();
            (picture, isStale) = (new(width, height), true);
        }
        if (isStale)
        {
            areas.Clear();
            areas.Add(new(0, 0, width, height));
        }
        picture?.Resume();
        canvas.Draw(list, width, height, areas);
        if (picture is not null)
        {
            RenderTarget.Pause();
            picture.Show();
        }
        isStale = false;
    }

    /// <summary>For a frame that somebody else draws: where the canvases look other than in the last one. Null stands for everywhere.</summary>
    public List<Rect>? FindChanged(DrawList list, int width, int height)
    {
        isStale = true;
        return isScreen && !list.HasDueVeil ? changes.Find(list, width, height) : null;
    }

    public void Dispose() => picture?.Dispose();

    /// <summary>
    /// Whether what was drawn is still there once it has been shown. Some systems take turns with several pictures, and a window that
    /// has just got its size begins a new one: only the last answer counts.
    /// </summary>
    private static unsafe bool ScreenLasts()
    {
        var lasts = false;
        for (byte mark = 54; mark <= 56; mark++)
        {
            Rlgl.ClearColor(mark, mark, mark, 255);
            Rlgl.ClearScreenBuffers();
            Raylib.SwapScreenBuffer();
            var pixel = Rlgl.ReadScreenPixels(1, 1);
            lasts = pixel[0] == mark;
            NativeMemory.Free(pixel);
        }
        return lasts;
    }
}
