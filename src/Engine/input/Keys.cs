namespace Quorvex;

/// <summary>Keys that mean something outside of text entry.</summary>
public static class Keys
{
    /// <summary>Escape went down in this frame. While a text is being entered it only ends that.</summary>
    public static bool Back { get; private set; }

    /// <summary>Enter went down in this frame, and no text was being entered.</summary>
    public static bool Accept { get; private set; }

    internal static void Handle(RawInput input)
    {
        var entry = TextInput.Focused;
        entry?.Handle(input);
        Back = entry is null && input.Keys.Contains(Key.Back);
        Accept = entry is null && input.Keys.Contains(Key.Enter);
    }
}
