using System.Numerics;

namespace Quorvex;

/// <summary>Keys and key combinations that mean something to the game; letters arrive as text.</summary>
public enum Key
{
    Back, Enter, Tab, Left, Right, Up, Down, Home, End, Backspace, Delete, Copy, Cut, Paste, SelectAll, Undo,
}

/// <summary>What mouse and keyboard did since the last frame. A window fills it, or a test.</summary>
public sealed class RawInput
{
    /// <summary>In window pixels from the bottom left.</summary>
    public Vector2 Pointer { get; set; }

    /// <summary>The main button, or a finger, is down.</summary>
    public bool IsDown { get; set; }

    /// <summary>Notches of the wheel; up is positive.</summary>
    public float Wheel { get; set; }

    /// <summary>Keys that went down or repeat, in order.</summary>
    public List<Key> Keys { get; } = [];

    public bool IsShiftDown { get; set; }

    /// <summary>Letters typed, composed ones included.</summary>
    public string Text { get; set; } = "";

    internal bool IsTouched => IsDown || Wheel != 0 || Keys.Count > 0 || Text.Length > 0;

    /// <summary>What lasts for one frame only is over.</summary>
    internal void Forget()
    {
        Keys.Clear();
        (Wheel, Text) = (0, "");
    }
}
