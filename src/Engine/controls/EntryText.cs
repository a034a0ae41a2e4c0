using System.Numerics;

namespace Quorvex;

/// <summary>
/// Draws what an input holds, with caret and selection, moved so that the caret is in view; and finds the letters that the
/// pointer means.
/// </summary>
internal sealed class EntryText : Graphic, IPointerDown, IDrag
{
    private const double Blink = 0.53;
    private const float CaretWidth = 3;

    private string text = "";
    private TextLayout? laid;
    private Vector2 laidRoom, shift;
    private Color laidColour;
    private bool isLaidCut;
    private TextLayout? hint;
    private string hintText = "";
    private Vector2 hintRoom;
    private (TextLayout? Of, int Letter, Vector2 Foot, float Height) caret;

    public void OnPointerDown(PointerEvent pointer)
    {
        if (Source is { } input && TextInput.Focused == input)
            input.Press(LetterAt(pointer.Position), selects: false);
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (Source is not { } input)
            return;
        if (TextInput.Focused != input)
        {
            input.Focus();
            input.Press(LetterAt(pointer.PressPosition), selects: false);
        }
        input.Press(LetterAt(pointer.Position), selects: true);
    }

    /// <summary>The letter above or below the caret.</summary>
    public int LetterBeside(int lines)
    {
        var (foot, height) = Caret();
        return Lay(Room).LetterAt(new(foot.X, foot.Y - height / 2 + lines * height));
    }

    /// <summary>The first or last letter of the caret's line.</summary>
    public int LetterAtEdge(bool atEnd)
    {
        var (foot, height) = Caret();
        return Source is { Lines: > 1 } ? Lay(Room).LetterAt(new(atEnd ? 1e5f : -1e5f, foot.Y - height / 2)) : atEnd ? int.MaxValue : 0;
    }

    /// <summary>There is something to select. Else a drag moves the page around the field.</summary>
    internal bool TakesDrag => Source is { Interactable: true, Text.Length: > 0 };

    protected internal override void Draw(Painter painter, Rect box)
    {
        if (Source is not { } input)
            return;
        var isFocused = TextInput.Focused == input;
        box = box.Inside(Margin);
        var layout = Lay(box.Size, isCut: !isFocused);
        var clip = painter.Clip(box);
        if (input.Text.Length == 0 && !isFocused && input.Hint.Length > 0)
        {
            if (hint is null || hintText != input.Hint || hintRoom != box.Size)
            {
                (hintText, hintRoom) = (input.Hint, box.Size);
                hint = Assets.Text.Lay(hintText, Style(Assets.Theme.Colour(input.Theme.Colour)) with { Shrink = 0.7f }, hintRoom);
            }
            painter.Draw(hint, box.X, Top(hint, box), 0.55f);
        }
        shift = isFocused ? ShiftToCaret(box.Size, layout) : Vector2.Zero;
        var (left, top) = (box.X - shift.X, Top(layout, box) + shift.Y);
        if (isFocused)
            DrawSelection(painter, layout, left, top);
        if (text.Length > 0)
            painter.Draw(layout, left, top);
        if (isFocused && (Clock.Real - input.TouchedAt) % (2 * Blink) < Blink)
        {
            var (foot, height) = Caret();
            painter.Fill(new(left + foot.X - CaretWidth / 2, top - foot.Y, CaretWidth, height), laidColour);
        }
        painter.Unclip(clip);
    }

    protected internal override Vector2? Wish(float width) =>
        Source is { } input ? new(300, Margin.Y + Margin.W + input.Theme.Size * TextRenderer.Pitch * Math.Max(1, input.Lines)) : null;

    private TextInput? Source => Node.Get<TextInput>();

    private Vector4 Margin
    {
        get
        {
            if (Source is not { } input)
                return default;
            var pad = new Vector4(input.Theme.Pad);
            // The theme's margins are made for one line.
            return IsTall ? pad with { Y = pad.X * 0.6f, W = pad.Z * 0.6f } : pad;
        }
    }

    private Vector2 Room => Rectangle.LocalRect.Inside(Margin).Size;

    private bool IsTall => Source is { Lines: > 1 };

    private TextStyle Style(Color colour) =>
        TextStyle.Of(Source!.Theme, Assets.Theme) with { Colour = colour, Markup = false, Shrink = 1, Wrap = IsTall };

    /// <param name="room">Inside the margins.</param>
    /// <param name="isCut">Ends in an ellipsis where the room ends.</param>
    private TextLayout Lay(Vector2 room, bool isCut = false)
    {
        var (now, colour) = (Source!.Shown, Assets.Theme.Colour(Source.Interactable ? Source.Theme.Colour : Source.Theme.Off));
        if (laid is null || now != text || room != laidRoom || colour != laidColour || isCut != isLaidCut)
        {
            (text, laidRoom, laidColour, isLaidCut) = (now, room, colour, isCut);
            laid = Assets.Text.Lay(text, Style(colour), new(IsTall || isCut ? room.X : float.PositiveInfinity, isCut ? room.Y : float.PositiveInfinity));
        }
        return laid;
    }

    private (Vector2 Foot, float Height) Caret()
    {
        var layout = Lay(Room);
        var letter = Math.Min(Source!.Entry.Caret, text.Length);
        if (caret.Of != layout || caret.Letter != letter)
        {
            var (foot, height) = layout.Caret(letter);
            caret = (layout, letter, foot, height);
        }
        return (caret.Foot, caret.Height);
    }

    /// <summary>A text without letters is as high as its caret.</summary>
    private float Top(TextLayout layout, Rect box) => IsTall ? box.Top : box.Center.Y + (layout.Size.Y > 0 ? layout.Size.Y : layout.Caret(0).Height) / 2;

    private int LetterAt(Vector2 pixel)
    {
        var box = Rectangle.LocalRect.Inside(Margin);
        var layout = Lay(box.Size);
        return Rectangle.FromScreen(pixel, out var point) ? layout.LetterAt(new(point.X - box.X + shift.X, Top(layout, box) + shift.Y - point.Y)) : 0;
    }

    private Vector2 ShiftToCaret(Vector2 room, TextLayout layout)
    {
        var (foot, height) = Caret();
        if (IsTall)
            return new(0, Math.Clamp(shift.Y, Math.Max(0, foot.Y - room.Y), Math.Max(0, foot.Y - height)));
        var right = Math.Clamp(shift.X, Math.Max(0, foot.X + CaretWidth - room.X), Math.Max(0, foot.X));
        return new(MathF.Min(right, MathF.Max(0, layout.Size.X + CaretWidth - room.X)), 0);
    }

    private void DrawSelection(Painter painter, TextLayout layout, float left, float top)
    {
        var entry = Source!.Entry;
        if (entry.From == entry.To)
            return;
        var colour = laidColour with { A = 0.3f };
        var (start, end) = (layout.Caret(Math.Min(entry.From, text.Length)), layout.Caret(Math.Min(entry.To, text.Length)));
        for (var foot = start.Foot.Y; foot <= end.Foot.Y + 0.5f; foot += start.Height)
        {
            var from = foot == start.Foot.Y ? start.Foot.X : 0;
            var to = foot > end.Foot.Y - 0.5f ? end.Foot.X : layout.Size.X;
            painter.Fill(new(left + Math.Min(from, to), top - foot, Math.Abs(to - from), start.Height), colour);
        }
    }
}
