namespace Quorvex;

/// <summary>A field to type in. It keeps its text while hidden.</summary>
public sealed class TextInput : Control
{
    private string text = "";

    /// <summary>The one that gets what is typed.</summary>
    public static TextInput? Focused { get; private set; }

    public string Text
    {
        get => text;
        set
        {
            if (text == value)
                return;
            text = value;
            if (IsCreated)
                Changed.Raise(value);
        }
    }

    /// <summary>Shown while there is no text.</summary>
    public string Hint { get; set; } = "";

    /// <summary>The most letters it takes; 0 sets no limit.</summary>
    public int Limit { get; set; }

    /// <summary>Lines it may have; with one the Enter key submits.</summary>
    public int Lines { get; set; } = 1;

    /// <summary>Shows dots in place of letters.</summary>
    public bool Masked { get; set; }

    /// <summary>Turns the text into the one that is shown.</summary>
    public Func<string, string>? Filter { get; set; }

    public Signal<string> Changed { get; } = new();

    /// <summary>The entry is over, however it ended.</summary>
    public Signal<string> EndEdit { get; } = new();

    /// <summary>The Enter key was pressed.</summary>
    public Signal<string> Submit { get; } = new();

    public void Focus() => Focused = this;

    internal void EndUnlessHit(Node? hit)
    {
        for (var node = hit; node is not null; node = node.Parent)
            if (node == Node)
                return;
        End();
    }

    internal void Handle(RawInput input)
    {
        if (input.Text.Length > 0)
            Text += input.Text;
        if (input.Keys.Contains(Key.Enter))
            Submit.Raise(text);
        if (input.Keys.Contains(Key.Back) || input.Keys.Contains(Key.Enter))
            End();
    }

    private protected override void OnClick(PointerEvent pointer) => Focus();

    private void End()
    {
        Focused = null;
        EndEdit.Raise(text);
    }
}
