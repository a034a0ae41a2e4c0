using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quorvex;

/// <summary>
/// Keeps what the canvases show, so that the next frame only draws what looks different. Where much does, drawing everything
/// straight to the screen is cheaper.
/// </summary>
internal sealed class KeptPicture(CanvasRenderer canvas) : IDisposable
{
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
        isStale |= IsSettling(width, height);
        changes.Begin(width, height);
        changes.Add(list);
        var areas = changes.End();
        if (changes.IsMost || list.HasDueVeil)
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

    /// <summary>
    /// For a frame with the world behind the canvases: takes note of what these show, for the world to add the rest. Null where everything
    /// has to be drawn.
    /// </summary>
    public ChangedAreas? BeginWorld(DrawList list, int width, int height)
    {
        isStale = true;
        if (IsSettling(width, height) || !isScreen || list.HasDueVeil)
        {
            changes.Forget();
            return null;
        }
        changes.Begin(width, height);
        changes.Add(list);
        return changes;
    }

    /// <summary>Something else has been shown meanwhile.</summary>
    public void Forget() => size = default;

    public void Dispose() => picture?.Dispose();

    private bool IsSettling(int width, int height)
    {
        if (size != (width, height))
            (size, settling) = ((width, height), Settling);
        return settling > 0 && settling-- > 0;
    }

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
