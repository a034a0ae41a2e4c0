using System.Numerics;
using Raylib_cs;

namespace Quorvex;

/// <summary>Reads mouse and keyboard of the open window, so that nothing is lost that came and went between two frames.</summary>
internal sealed class WindowInput : IDisposable
{
    private static readonly Dictionary<KeyboardKey, Key> Plain = new()
    {
        [KeyboardKey.Escape] = Key.Back,
        [KeyboardKey.Enter] = Key.Enter,
        [KeyboardKey.KpEnter] = Key.Enter,
        [KeyboardKey.Tab] = Key.Tab,
        [KeyboardKey.Left] = Key.Left,
        [KeyboardKey.Right] = Key.Right,
        [KeyboardKey.Up] = Key.Up,
        [KeyboardKey.Down] = Key.Down,
        [KeyboardKey.Home] = Key.Home,
        [KeyboardKey.End] = Key.End,
        [KeyboardKey.Backspace] = Key.Backspace,
        [KeyboardKey.Delete] = Key.Delete,
    };

    private static readonly Dictionary<KeyboardKey, Key> WithCommand = new()
    {
        [KeyboardKey.C] = Key.Copy,
        [KeyboardKey.X] = Key.Cut,
        [KeyboardKey.V] = Key.Paste,
        [KeyboardKey.A] = Key.SelectAll,
        [KeyboardKey.Z] = Key.Undo,
    };

    private readonly QuickTaps taps = new();
    private bool wasDown;
    private (bool IsShift, bool IsAlt, bool IsCommand) held;

    /// <param name="input">Takes what has happened since the last frame.</param>
    /// <param name="width">Width of the picture in pixels; the window may just be getting another.</param>
    /// <param name="height">Height of the picture.</param>
    public void Read(RawInput input, int width, int height)
    {
        var isDown = (bool)Raylib.IsMouseButtonDown(MouseButton.Left);
        var isQuickTap = taps.Take() && !isDown && !wasDown && Raylib.IsCursorOnScreen() && Raylib.IsWindowFocused();
        input.IsDown = isDown || isQuickTap;
        wasDown = input.IsDown;
        var place = Raylib.GetMousePosition() * new Vector2((float)width / Raylib.GetScreenWidth(), (float)height / Raylib.GetScreenHeight());
        // Outside the window nothing lies under the pointer; a drag goes on there.
        input.Pointer = Raylib.IsCursorOnScreen() || input.IsDown ? new(place.X, height - place.Y) : new(-1);
        input.Wheel = Raylib.GetMouseWheelMove();
        ReadKeys(input);
        for (var letter = Raylib.GetCharPressed(); letter > 0; letter = Raylib.GetCharPressed())
            input.Text += char.ConvertFromUtf32(letter);
    }

    /// <summary>F11 or Alt+Enter came: the window fills the screen, or no longer does.</summary>
    public bool WantsFullScreen { get; private set; }

    public void Dispose() => taps.Dispose();

    private void ReadKeys(RawInput input)
    {
        WantsFullScreen = false;
        var now = (IsShift: IsDown(KeyboardKey.LeftShift, KeyboardKey.RightShift), IsAlt: IsDown(KeyboardKey.LeftAlt, KeyboardKey.RightAlt),
            IsCommand: IsDown(KeyboardKey.LeftControl, KeyboardKey.RightControl) || IsDown(KeyboardKey.LeftSuper, KeyboardKey.RightSuper));
        // Two keys that are let go between the same two frames were pressed together.
        var (isShift, isAlt, isCommand) = (now.IsShift || held.IsShift, now.IsAlt || held.IsAlt, now.IsCommand || held.IsCommand);
        held = now;
        for (var raw = (KeyboardKey)Raylib.GetKeyPressed(); raw != 0; raw = (KeyboardKey)Raylib.GetKeyPressed())
        {
            isShift |= raw is KeyboardKey.LeftShift or KeyboardKey.RightShift;
            isCommand |= raw is KeyboardKey.LeftControl or KeyboardKey.RightControl or KeyboardKey.LeftSuper or KeyboardKey.RightSuper;
            isAlt |= raw is KeyboardKey.LeftAlt or KeyboardKey.RightAlt;
            if (raw == KeyboardKey.F11 || (isAlt && raw is (KeyboardKey.Enter or KeyboardKey.KpEnter)))
                WantsFullScreen = true;
            else if ((isCommand ? WithCommand : Plain).TryGetValue(raw, out var key))
                input.Keys.Add(key);
        }
        foreach (var (raw, key) in Plain)
            if (!isCommand && !isAlt && Raylib.IsKeyPressedRepeat(raw))
                input.Keys.Add(key);
        input.IsShiftDown = isShift;
    }

    private static bool IsDown(KeyboardKey left, KeyboardKey right) => Raylib.IsKeyDown(left) || Raylib.IsKeyDown(right);
}
