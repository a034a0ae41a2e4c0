namespace Quorvex;

/// <summary>Keys that mean something outside of text entry.</summary>
public static class Keys
{
    /// <summary>Escape went down in this frame. While a text is being entered it only ends that.</summary>
    public static bool Back { get; private set; }

    /// <summary>Escape has ended the entry of this field in this frame.</summary>
    public static TextInput? BackFrom { get; private set; }

    /// <summary>Enter went down in this frame, and no text has taken it, nor anybody else.</summary>
    public static bool Accept { get; private set; }

    /// <summary>The field in which that was.</summary>
    public static TextInput? AcceptFrom { get; private set; }

    /// <summary>Tab went down in this frame: 1 for the next field, -1 for the last one, else 0.</summary>
    public static int Tab { get; private set; }

    /// <summary>It has been answered, and means nothing to others.</summary>
    public static void TakeAccept() => Accept = false;

    internal static void Handle(RawInput input)
    {
        var entry = TextInput.Focused;
        entry?.Handle(input);
        var (isBack, isEnter) = (input.Keys.Contains(Key.Back), input.Keys.Contains(Key.Enter));
        (Back, BackFrom) = (isBack && entry is null, isBack ? entry : null);
        Accept = isEnter && entry is not ({ Lines: > 1 } or { Submit.IsHeard: true });
        AcceptFrom = Accept ? entry : null;
        Tab = !input.Keys.Contains(Key.Tab) ? 0 : input.IsShiftDown ? -1 : 1;
    }
}
