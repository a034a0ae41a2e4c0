using System.Globalization;

namespace Quorvex;

/// <summary>A text while somebody types in it: caret, selection and the way back.</summary>
internal sealed class TextEntry
{
    private const int Steps = 100;
    private readonly List<(string Text, int Caret)> past = [];
    private bool isTyping;

    public string Text { get; private set; } = "";

    /// <summary>The place between two letters, counted in characters.</summary>
    public int Caret { get; private set; }

    /// <summary>Where the selection began; the same as <see cref="Caret"/> when nothing is selected.</summary>
    public int Anchor { get; private set; }

    public int From => Math.Min(Caret, Anchor);
    public int To => Math.Max(Caret, Anchor);
    public string Selected => Text[From..To];

    /// <summary>Starts over with another text.</summary>
    public void Reset(string text)
    {
        Text = text;
        Caret = Anchor = text.Length;
        past.Clear();
    }

    /// <summary>Puts letters in the selection's place, as many as there is room for.</summary>
    /// <param name="letters">What was typed or pasted.</param>
    /// <param name="limit">The most characters in all; 0 sets no limit.</param>
    /// <param name="lines">The most lines; breaks beyond them become blanks.</param>
    public void Insert(string letters, int limit, int lines)
    {
        var free = lines - 1 - (Text.Count('\n') - Selected.Count('\n'));
        letters = string.Concat(letters.ReplaceLineEndings("\n").Select(letter => letter == '\n' && free-- <= 0 ? ' ' : letter)
            .Where(letter => letter == '\n' || !char.IsControl(letter)));
        var room = limit > 0 ? Math.Max(0, limit - (Text.Length - Selected.Length)) : int.MaxValue;
        if (letters.Length > room)
            letters = Cut(letters, room);
        if (letters.Length > 0)
            Replace(letters, isTyping: letters.Length == 1 && letters[0] != ' ');
    }

    /// <summary>Deletes the selection, else the letter before or after the caret.</summary>
    public void Delete(bool forward)
    {
        if (From == To)
            Anchor = forward ? Next(Caret) : Previous(Caret);
        if (From != To)
            Replace("", isTyping: false);
    }

    public void Undo()
    {
        if (past.Count == 0)
            return;
        (Text, Caret) = past[^1];
        Anchor = Caret;
        past.RemoveAt(past.Count - 1);
        isTyping = false;
    }

    /// <param name="place">Any number; it is brought into the text.</param>
    /// <param name="selects">Leaves the other end of the selection where it is.</param>
    public void MoveTo(int place, bool selects)
    {
        Caret = Math.Clamp(place, 0, Text.Length);
        if (!selects)
            Anchor = Caret;
        isTyping = false;
    }

    /// <summary>One letter on or back; a selection is left at its end.</summary>
    public void Step(bool forward, bool selects) =>
        MoveTo(!selects && From != To ? (forward ? To : From) : forward ? Next(Caret) : Previous(Caret), selects);

    public void SelectAll() => (Anchor, Caret) = (0, Text.Length);

    public void SelectWord(int place)
    {
        var (from, to) = (Math.Clamp(place, 0, Text.Length), Math.Clamp(place, 0, Text.Length));
        while (from > 0 && char.IsLetterOrDigit(Text[from - 1])) from--;
        while (to < Text.Length && char.IsLetterOrDigit(Text[to])) to++;
        (Anchor, Caret) = (from, to);
    }

    private void Replace(string letters, bool isTyping)
    {
        // What was typed in one go is undone in one go.
        if (!(isTyping && this.isTyping) || From != To)
        {
            if (past.Count == Steps)
                past.RemoveAt(0);
            past.Add((Text, Caret));
        }
        this.isTyping = isTyping;
        var from = From;
        Text = string.Concat(Text.AsSpan(0, from), letters, Text.AsSpan(To));
        Caret = Anchor = from + letters.Length;
    }

    // What looks like one letter may be several characters.
    private int Next(int place) => place >= Text.Length ? place : place + StringInfo.GetNextTextElementLength(Text, place);

    private int Previous(int place)
    {
        var before = 0;
        for (var next = 0; next < place; next = Next(next))
            before = next;
        return before;
    }

    private static string Cut(string letters, int room)
    {
        var end = 0;
        while (end < letters.Length && StringInfo.GetNextTextElementLength(letters, end) is var length && end + length <= room)
            end += length;
        return letters[..end];
    }
}
