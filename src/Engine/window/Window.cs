using System.Runtime.InteropServices;
using Raylib_cs;
using SkiaSharp;

namespace Quorvex;

/// <summary>The native window. Only programs that show one may touch this class: it loads the graphics library.</summary>
internal sealed class Window : IDisposable
{
    private const int TitleBar = 64;

    private static readonly (KeyboardKey Raw, Key Key, bool NeedsCommand)[] KeyTable =
    [
        (KeyboardKey.Escape, Key.Back, false), (KeyboardKey.Enter, Key.Enter, false), (KeyboardKey.KpEnter, Key.Enter, false),
        (KeyboardKey.Tab, Key.Tab, false), (KeyboardKey.Left, Key.Left, false), (KeyboardKey.Right, Key.Right, false),
        (KeyboardKey.Up, Key.Up, false), (KeyboardKey.Down, Key.Down, false), (KeyboardKey.Home, Key.Home, false),
        (KeyboardKey.End, Key.End, false), (KeyboardKey.Backspace, Key.Backspace, false), (KeyboardKey.Delete, Key.Delete, false),
        (KeyboardKey.C, Key.Copy, true), (KeyboardKey.X, Key.Cut, true), (KeyboardKey.V, Key.Paste, true),
        (KeyboardKey.A, Key.SelectAll, true), (KeyboardKey.Z, Key.Undo, true),
    ];

    private readonly CanvasRenderer canvas;

    /// <param name="title">Shown in the title bar.</param>
    /// <param name="width">Wished width; the window gets smaller, in the same shape, where the monitor has no room.</param>
    /// <param name="height">Wished height.</param>
    public Window(string title, int width, int height)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        // The loop goes on while minimised: a match is running.
        Raylib.SetConfigFlags(ConfigFlags.AlwaysRunWindow | ConfigFlags.VSyncHint | ConfigFlags.HiddenWindow);
        Raylib.InitWindow(width, height, title);
        if (!Raylib.IsWindowReady())
            throw new InvalidOperationException("no window can be opened: is there a display with OpenGL 3.3?");
        Raylib.SetExitKey(KeyboardKey.Null);

        var monitor = Raylib.GetCurrentMonitor();
        var (roomX, roomY) = (Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor) - TitleBar);
        var scale = MathF.Min(1, MathF.Min((float)roomX / width, (float)roomY / height));
        if (scale < 1 && roomX > 0 && roomY > 0)
            Raylib.SetWindowSize((int)(width * scale), (int)(height * scale));
        Raylib.SetWindowPosition(
            Math.Max(0, (Raylib.GetMonitorWidth(monitor) - Raylib.GetScreenWidth()) / 2),
            Math.Max(TitleBar / 2, (Raylib.GetMonitorHeight(monitor) - Raylib.GetScreenHeight()) / 2));

        // Waits only where the display does not set the pace, as when the window is minimised.
        Raylib.SetTargetFPS(Math.Max(60, Raylib.GetMonitorRefreshRate(monitor)) + 6);
        (Width, Height) = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        canvas = new CanvasRenderer();
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>The close button has been pressed.</summary>
    public static bool IsClosing => Raylib.WindowShouldClose();
    public static bool IsFocused => Raylib.IsWindowFocused();
    public static bool IsMinimised => Raylib.IsWindowMinimized();

    /// <summary>Reads mouse and keyboard.</summary>
    public void Read(RawInput input)
    {
        var place = Raylib.GetMousePosition();
        input.Pointer = new(place.X, Height - place.Y);
        input.IsDown = Raylib.IsMouseButtonDown(MouseButton.Left);
        input.Wheel = Raylib.GetMouseWheelMove();
        input.IsShiftDown = Raylib.IsKeyDown(KeyboardKey.LeftShift) || Raylib.IsKeyDown(KeyboardKey.RightShift);
        input.Keys.Clear();
        var isCommand = Raylib.IsKeyDown(KeyboardKey.LeftControl) || Raylib.IsKeyDown(KeyboardKey.RightControl) || Raylib.IsKeyDown(KeyboardKey.LeftSuper);
        foreach (var (raw, key, needsCommand) in KeyTable)
            if (needsCommand == isCommand && (Raylib.IsKeyPressed(raw) || Raylib.IsKeyPressedRepeat(raw)))
                input.Keys.Add(key);
        input.Text = "";
        for (var letter = Raylib.GetCharPressed(); letter > 0; letter = Raylib.GetCharPressed())
            input.Text += char.ConvertFromUtf32(letter);
    }

    public static void Begin()
    {
        Raylib.BeginDrawing();
        Raylib.ClearBackground(new Raylib_cs.Color(21, 13, 54, 255));
    }

    public void Draw(DrawList list) => canvas.Draw(list, Width, Height);

    /// <summary>Shows what has been drawn and waits for the next frame.</summary>
    public static void End() => Raylib.EndDrawing();

    /// <summary>What has been drawn since <see cref="Begin"/>, as a PNG file.</summary>
    public unsafe byte[] Picture()
    {
        Rlgl.DrawRenderBatchActive();
        var (width, height) = (Width, Height);
        var pixels = Rlgl.ReadScreenPixels(width, height);
        using var picture = new SKBitmap();
        picture.InstallPixels(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque), (nint)pixels);
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        NativeMemory.Free(pixels);
        return png.ToArray();
    }

    public void Dispose()
    {
        canvas.Dispose();
        Raylib.CloseWindow();
    }
}
