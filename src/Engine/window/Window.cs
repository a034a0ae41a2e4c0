using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;
using SkiaSharp;

namespace Quorvex;

/// <summary>The native window. Only programs that show one may touch this class: it loads the graphics library.</summary>
internal sealed class Window : IDisplay
{
    public const int LeastWidth = 360, LeastHeight = 640;

    /// <summary>
    /// While the user drags an edge, the picture is scaled; so many milliseconds later it is laid out anew, and shown when all is
    /// painted, or at the latest when the second time is over.
    /// </summary>
    private const int SettlingTime = 120, PaintingTime = 2000;

    /// <summary>Milliseconds that a frame of a window without the keyboard sleeps, and between two looks at what happens to it.</summary>
    private const int DozingTime = 85, DozingStep = 5;

    private readonly CanvasRenderer canvas;
    private readonly RasterCache pictures = new(CanvasRenderer.Upload);
    private readonly CanvasView view;
    private readonly WorldRenderer world;
    private readonly WindowInput input;
    private readonly Stillness stillness = new();
    private readonly KeptPicture kept;
    private readonly bool keepsPlace;
    private readonly double frameTime;
    private double begunAt;
    private WindowPlace place;
    private (int Width, int Height) wished;
    private long changedAt;
    private StretchedPicture? last;
    private Texture? picture;
    private bool isPictured;

    /// <param name="title">Shown in the title bar.</param>
    /// <param name="width">Wished width; the window gets smaller, in the same shape, where the monitor has no room.</param>
    /// <param name="height">Wished height.</param>
    /// <param name="isHidden">Draws for pictures only.</param>
    /// <param name="isFree">Only the shape counts: the window comes back where it was closed, or takes most of the monitor's height.</param>
    public Window(string title, int width, int height, bool isHidden = false, bool isFree = false)
    {
        keepsPlace = isFree;
        Texture.Windows++;
        while (Texture.TryDiscard(out _)) // belonged to the last window
        {
        }
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        // The loop goes on while minimised: a match is running.
        Raylib.SetConfigFlags(ConfigFlags.AlwaysRunWindow | ConfigFlags.VSyncHint | ConfigFlags.HiddenWindow
            | (isHidden ? 0 : ConfigFlags.ResizableWindow));
        void Open() => Raylib.InitWindow(width, height, title);
        if (!OperatingSystem.IsLinux())
            Open();
        else if (!XPresses.TryOpen(Open))
            throw new InvalidOperationException("no window can be opened: there is no display");
        if (!Raylib.IsWindowReady())
            throw new InvalidOperationException("no window can be opened: is there a display with OpenGL 3.3?");
        Raylib.SetExitKey(KeyboardKey.Null);
        input = new();

        if (!isHidden)
        {
            Raylib.SetWindowMinSize(LeastWidth, LeastHeight);
            place = isFree ? WindowPlace.Last((float)width / height) : WindowPlace.Middle(width, height);
            if ((place.Width, place.Height) != (Raylib.GetScreenWidth(), Raylib.GetScreenHeight()))
                Resize(() => Raylib.SetWindowSize(place.Width, place.Height));
            Raylib.SetWindowPosition(place.X, place.Y);
            // Waits only where the display does not set the pace, as when the window is minimised.
            frameTime = 1d / (Math.Max(60, Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor())) + 6);
        }
        wished = (Width, Height) = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        Canvas.Resize(Width, Height);
        canvas = new CanvasRenderer();
        kept = new(canvas);
        view = CanvasView.Current = new CanvasView(pictures);
        world = new WorldRenderer(canvas, pictures, isShown: !isHidden);
        if (isHidden)
            return;
        if (place.Filling == 0)
        {
            Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
            return;
        }
        Resize(() =>
        {
            Raylib.SetWindowState(place.Filling); // nobody sees it grow
            Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
        });
        // Some drivers draw the first picture at the old size.
        Rlgl.ClearColor(0, 0, 0, 255);
        Rlgl.ClearScreenBuffers();
        Raylib.SwapScreenBuffer();
        wished = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        TakeSize();
    }

    /// <summary>Width and height of the program's icon.</summary>
    public const int IconSide = 64;

    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>The close button has been pressed.</summary>
    public bool IsClosing => Raylib.WindowShouldClose();

    /// <summary>Some desktops hide a window without taking the keyboard from it.</summary>
    public bool IsFocused => !IsMinimised && Raylib.IsWindowFocused();
    public bool IsMinimised => Raylib.IsWindowMinimized();

    public void Read(RawInput raw)
    {
        input.Read(raw, Width, Height);
        if (input.WantsFullScreen)
        {
            place = place.Follow();
            Resize(Raylib.ToggleBorderlessWindowed);
        }
        FollowSize();
    }

    /// <summary>Off where each frame has to be drawn, to measure it.</summary>
    public static bool LeavesOutStill { get; set; } = true;

    /// <summary>Off draws each frame as a whole.</summary>
    public static bool DrawsParts { get; set; } = true;

    /// <summary>Shows a frame and waits for the time of the next. While the window is minimised it only waits.</summary>
    public void Draw()
    {
        Show();
        if (frameTime > 0 && Engine.CanDoze && !isPictured)
            Doze();
    }

    private void Show()
    {
        if (IsMinimised && !isPictured)
        {
            WaitForNext();
            return;
        }
        if (!isPictured && IsChangingSize)
        {
            ShowStretched();
            return;
        }
        last?.Dispose();
        last = null;
        var list = view.Collect();
        var showsWorld = Camera.Main is not null && !list.HidesWorld;
        if (frameTime > 0 && LeavesOutStill && !isPictured && !showsWorld && stillness.CanWait(list, pictures.Baked))
        {
            WaitForNext(); // what was drawn last stays on the screen
            return;
        }
        Raylib.BeginDrawing();
        Rlgl.ClearColor(21, 13, 54, 255);
        var isStretched = wished != (Width, Height);
        if (DrawsParts && !showsWorld && !isStretched)
            kept.Draw(list, Width, Height);
        else
        {
            List<Rect>? drawn = null;
            if (showsWorld)
                drawn = world.Draw(isStretched, DrawsParts ? kept.BeginWorld(list, Width, Height) : null);
            else
                Rlgl.ClearScreenBuffers();
            if (drawn is null)
                canvas.Draw(list, Width, Height, isOverWorld: showsWorld);
            else
                canvas.Draw(list, Width, Height, drawn, isOverWorld: true);
            world.Measure();
        }
        if (isPictured)
            picture = ReadScreen();
        isPictured = false;
        Present();
    }

    /// <summary>Or has not all pictures for its new one yet, which workers paint. Over a match, bars have to follow at once.</summary>
    private bool IsChangingSize => wished != (Width, Height)
        || (last is not null && Camera.Main is null && Environment.TickCount64 - changedAt < PaintingTime && !view.IsPainted());

    /// <summary>What stands on the canvases is scaled from its old size.</summary>
    private void ShowStretched()
    {
        if (last is null || last.Size == (Width, Height))
            (last ??= new(canvas, Width, Height)).Take(view.Collect());
        Raylib.BeginDrawing();
        Rlgl.ClearColor(21, 13, 54, 255);
        if (Camera.Main is null)
            Rlgl.ClearScreenBuffers();
        else
            world.Draw(isStretched: true, changes: null);
        last.Draw(wished.Width, wished.Height, keepsShape: Camera.Main is null);
        kept.Forget();
        stillness.Forget();
        Present();
    }

    /// <summary>Draws a frame and keeps what it shows.</summary>
    public Texture Picture()
    {
        isPictured = true;
        Draw();
        return picture!;
    }

    /// <summary>Draws a frame and saves it as a PNG file.</summary>
    public void Draw(string file)
    {
        var shown = Picture();
        File.WriteAllBytes(file, shown.ToPng());
        shown.Destroy();
    }

    /// <summary>Stands for the program in the title bar and among others.</summary>
    /// <returns>Its pixels: red, green, blue and opacity, a byte each.</returns>
    public unsafe byte[] ShowIcon(IPicture picture)
    {
        const int Side = IconSide;
        var size = new SKSize(Side, Side);
        var ink = picture.Ink(size);
        using var painted = new SKBitmap(new SKImageInfo(Side, Side, SKColorType.Rgba8888, SKAlphaType.Premul));
        painted.Erase(SKColors.Transparent);
        using var canvas = new SKCanvas(painted);
        canvas.Translate(Side / 2, Side / 2);
        canvas.Scale(Side / MathF.Max(ink.Width, ink.Height));
        canvas.Translate(-ink.MidX, -ink.MidY);
        picture.Paint(canvas, size);

        var pixels = new byte[Side * Side * 4];
        fixed (byte* first = pixels)
        {
            using var image = SKImage.FromBitmap(painted);
            image.ReadPixels(new SKImageInfo(Side, Side, SKColorType.Rgba8888, SKAlphaType.Unpremul), (nint)first, Side * 4, 0, 0);
            Raylib.SetWindowIcon(new Raylib_cs.Image { Data = first, Width = Side, Height = Side, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 });
        }
        return pixels;
    }

    private void FollowSize()
    {
        var now = (Width: Raylib.GetRenderWidth(), Height: Raylib.GetRenderHeight());
        if (now != wished)
            (wished, changedAt) = (now, Environment.TickCount64);
        if (now == (Width, Height) || Environment.TickCount64 - changedAt < SettlingTime || IsMinimised || now.Width <= 0 || now.Height <= 0)
            return;
        place = place.Follow();
        TakeSize();
    }

    private void TakeSize()
    {
        (Width, Height) = wished;
        Canvas.Resize(Width, Height);
        pictures.Clear();
        world.Resize();
    }

    /// <summary>Nobody looks at a window without the keyboard, until something happens to it.</summary>
    private static void Doze()
    {
        for (var slept = 0; slept < DozingTime && !Raylib.IsWindowFocused() && !IsTouched(); slept += DozingStep)
        {
            Thread.Sleep(DozingStep);
            Raylib.PollInputEvents();
        }
    }

    private static bool IsTouched() => Raylib.IsMouseButtonDown(MouseButton.Left) || Raylib.GetMouseWheelMove() != 0
        || Raylib.GetMouseDelta() != Vector2.Zero || Raylib.IsWindowResized() || Raylib.WindowShouldClose();

    private void Present()
    {
        Rlgl.DrawRenderBatchActive();
        Raylib.SwapScreenBuffer();
        WaitForNext();
    }

    /// <summary>The library would keep the processor busy for a part of this time.</summary>
    private void WaitForNext()
    {
        if (frameTime > 0)
        {
            var due = begunAt + frameTime;
            Thread.Sleep(TimeSpan.FromSeconds(Math.Max(0, due - Raylib.GetTime()))); // whole milliseconds
            Raylib.WaitTime(Math.Max(0, due - Raylib.GetTime()));
            begunAt = Raylib.GetTime();
        }
        Raylib.PollInputEvents();
    }

    /// <summary>The system answers a little later; until then everything would be drawn at the old size.</summary>
    private static void Resize(Action change)
    {
        var before = Raylib.GetRenderWidth();
        change();
        for (var tries = 0; Raylib.GetRenderWidth() == before && tries < 100; tries++)
        {
            Thread.Sleep(1);
            Raylib.PollInputEvents();
        }
    }

    private unsafe Texture ReadScreen()
    {
        Rlgl.DrawRenderBatchActive();
        var pixels = Rlgl.ReadScreenPixels(Width, Height);
        var shown = Texture.Copy((nint)pixels, Width, Height, isOpaque: true);
        NativeMemory.Free(pixels);
        return shown;
    }

    public void Dispose()
    {
        if (CanvasView.Current == view)
            CanvasView.Current = null;
        if (keepsPlace)
            place.Follow().Keep();
        input.Dispose();
        last?.Dispose();
        world.Dispose();
        kept.Dispose();
        canvas.Dispose();
        Raylib.CloseWindow();
    }
}
