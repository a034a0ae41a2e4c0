namespace Quorvex;

/// <summary>A field to type in. It keeps its text while hidden.</summary>
public sealed class TextInput : Control
{
    private string? shownOf;
    private string shown = "";
    private double lastPress = double.NegativeInfinity;

    /// <summary>The one that gets what is typed.</summary>
    public static TextInput? Focused { get; private set; }

    public string Text
    {
        get => Entry.Text;
        set
        {
            if (Text == value)
                return;
            Entry.Reset(value ?? "");
            if (IsCreated)
                Changed.Raise(Text);
        }
    }

    /// <summary>Shown while there is no text.</summary>
    public string Hint { get; set; } = "";

    /// <summary>The most characters it takes; 0 sets no limit.</summary>
    public int Limit { get; set; }

    /// <summary>Lines it may have; with one the Enter key submits.</summary>
    public int Lines { get; set; } = 1;

    /// <summary>Shows dots in place of letters.</summary>
    public bool Masked
    {
        get;
        set
        {
            field = value;
            shownOf = null;
        }
    }

    /// <summary>Turns the text into the one that is shown.</summary>
    public Func<string, string>? Filter
    {
        get;
        set
        {
            field = value;
            shownOf = null;
        }
    }

    /// <summary>Typed or set by code.</summary>
    public Signal<string> Changed { get; } = new();

    /// <summary>The entry is over, however it ended.</summary>
    public Signal<string> EndEdit { get; } = new();

    /// <summary>The Enter key was pressed.</summary>
    public Signal<string> Submit { get; } = new();

    /// <summary>What is typed goes here from now on.</summary>
    public void Focus()
    {
        if (Focused == this || !IsUsable)
            return;
        Focused?.End();
        Focused = this;
        Entry.MoveTo(Text.Length, selects: false);
        Touch();
    }

    /// <summary>What is typed takes the place of the whole text.</summary>
    public void FocusAll()
    {
        Focus();
        Entry.SelectAll();
    }

    /// <summary>What is typed no longer goes here.</summary>
    public void End()
    {
        if (Focused != this)
            return;
        Focused = null;
        Entry.MoveTo(Text.Length, selects: false);
        EndEdit.Raise(Text);
    }

    internal TextEntry Entry { get; } = new();

    /// <summary>When the text or caret last changed: the caret shows for a while from then on.</summary>
    internal double TouchedAt { get; private set; }

    /// <summary>What is to be seen of the text.</summary>
    internal string Shown
    {
        get
        {
            if (!ReferenceEquals(shownOf, Text))
                (shownOf, shown) = (Text, Masked ? new string('•', Text.Length) : Filter is null ? Text : Filter(Text));
            return shown;
        }
    }

    internal new Look Theme => base.Theme;

    /// <summary>Ends the entry unless the press was on the field.</summary>
    internal void EndUnlessHit(Node? hit)
    {
        for (var node = hit; node is not null; node = node.Parent)
            if (node == Node)
                return;
        End();
    }

    internal void Press(int letter, bool selects)
    {
        if (!selects && Clock.Real - lastPress < Pointer.DoubleClick)
            Entry.SelectWord(letter);
        else
            Entry.MoveTo(letter, selects);
        if (!selects)
            lastPress = Clock.Real;
        Touch();
    }

    internal void Handle(RawInput input)
    {
        if (input.Text.Length == 0 && input.Keys.Count == 0)
            return;
        Touch();
        var before = Text;
        if (input.Text.Length > 0)
            Entry.Insert(input.Text, Limit, Lines);
        foreach (var key in input.Keys)
            Handle(key, input.IsShiftDown);
        if (Text != before)
            Changed.Raise(Text);
        if (input.Keys.Contains(Key.Enter) && Lines <= 1)
        {
            Submit.Raise(Text);
            // Where lines are listened to, the next one may follow.
            if (Text.Length > 0 || !Submit.IsHeard)
                End();
        }
        else if (input.Keys.Contains(Key.Back))
            End();
    }

    /// <summary>Only now: who drags the page may have begun on a field.</summary>
    private protected override void OnClick(PointerEvent pointer)
    {
        if (Focused == this)
            return;
        Focus();
        Field.OnPointerDown(pointer);
    }

    protected override void OnCreate()
    {
        if (Node.Get<EntryText>() is null)
            Node.Add<EntryText>();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        End();
    }

    private void Handle(Key key, bool selects)
    {
        switch (key)
        {
            case Key.Left or Key.Right: Entry.Step(key == Key.Right, selects); break;
            case Key.Up or Key.Down when Lines > 1: Entry.MoveTo(Field.LetterBeside(key == Key.Down ? 1 : -1), selects); break;
            case Key.Up: Entry.MoveTo(0, selects); break;
            case Key.Down: Entry.MoveTo(Text.Length, selects); break;
            case Key.Home or Key.End: Entry.MoveTo(Field.LetterAtEdge(key == Key.End), selects); break;
            case Key.Backspace or Key.Delete: Entry.Delete(forward: key == Key.Delete); break;
            case Key.Enter when Lines > 1: Entry.Insert("\n", Limit, Lines); break;
            case Key.SelectAll: Entry.SelectAll(); break;
            case Key.Undo: Entry.Undo(); break;
            case Key.Paste: Entry.Insert(Platform.Desktop.Clipboard, Limit, Lines); break;
            case Key.Copy or Key.Cut when !Masked && Entry.From != Entry.To:
                Platform.Desktop.Clipboard = Entry.Selected;
                if (key == Key.Cut)
                    Entry.Delete(forward: true);
                break;
        }
    }

    private EntryText Field => Node.Get<EntryText>()!;

    private void Touch() => TouchedAt = Clock.Real;
}
