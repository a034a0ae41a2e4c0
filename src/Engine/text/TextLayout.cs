using System.Numerics;
using SkiaSharp;
using Topten.RichTextKit;

namespace Quorvex;

/// <summary>A text in its final lines: measured, ready to be painted once as a whole.</summary>
public sealed class TextLayout : IPicture
{
    private readonly Func<TextBlock> layAgain;
    private readonly TextPainter painter;
    private readonly IReadOnlyList<TextRow> lines;
    private TextBlock? block;

    /// <param name="layAgain">Gives what finds letters. It is large and only texts that are typed need it, so it is not kept.</param>
    internal TextLayout(Func<TextBlock> layAgain, TextPainter painter, IReadOnlyList<TextRow> lines, Vector2 size, bool isCut)
    {
        (this.layAgain, this.painter, this.lines) = (layAgain, painter, lines);
        (Size, IsCut) = (size, isCut);
    }

    /// <summary>What the text takes up, in canvas units.</summary>
    public Vector2 Size { get; }

    /// <summary>An ellipsis stands for the rest.</summary>
    public bool IsCut { get; }

    public int LineCount => Math.Max(1, lines.Count);

    /// <summary>The address of the link under a point, counted from the text's top left corner, y down.</summary>
    public string? LinkAt(Vector2 point)
    {
        foreach (var line in lines)
            foreach (var run in line.Runs)
                if (run.Link is not null && point.Y >= line.Top && point.Y < line.Top + line.Height &&
                    point.X >= line.Left + run.Left && point.X < line.Left + run.Left + run.Width)
                    return run.Link;
        return null;
    }

    /// <summary>Where the caret stands before a letter: its foot, from the text's top left corner, y down; and its height.</summary>
    public (Vector2 Foot, float Height) Caret(int letter)
    {
        if (lines.Count == 0)
            return (new(0, painter.EmptyHeight), painter.EmptyHeight);
        var codePoint = Block.CharacterToCodePointIndex(letter);
        var caret = Block.GetCaretInfo(new CaretPosition(codePoint));
        var line = lines[Math.Clamp(caret.LineIndex, 0, lines.Count - 1)];
        return (new(line.Left + caret.CaretXCoord, line.Top + line.Height), line.Height);
    }

    /// <summary>The letter that a point is nearest to.</summary>
    public int LetterAt(Vector2 point)
    {
        if (lines.Count == 0)
            return 0;
        var row = 0;
        while (row < lines.Count - 1 && point.Y >= lines[row].Top + lines[row].Height)
            row++;
        return Block.CodePointToCharacterIndex(Block.HitTestLine(row, point.X - lines[row].Left).ClosestCodePointIndex);
    }

    SKRect IPicture.Ink(SKSize size) => painter.Ink(new SKRect(0, 0, Size.X, Size.Y));

    /// <summary>Space between two letters, which a single one lacks.</summary>
    internal float Spacing => lines.Count > 0 && lines[0].Runs.Length > 0 ? painter.Spacing(lines[0].Runs[0]) : 0;

    internal void PaintLayer(SKCanvas canvas, bool contour)
    {
        if (contour)
            painter.PaintContours(canvas, lines);
        else
            TextPainter.PaintFaces(canvas, lines);
    }

    void IPicture.Paint(SKCanvas canvas, SKSize size) => painter.Paint(canvas, lines);

    bool IPicture.IsText => true;

    private TextBlock Block => block ??= layAgain();
}

/// <summary>One line of a text; runs stand in it from left to right.</summary>
internal sealed record TextRow(float Left, float Top, float Height, float Baseline, float Width, TextRun[] Runs);

/// <summary>Letters of one font, size and colour, or an icon.</summary>
internal sealed record TextRun(
    SKTypeface Face, float Size, SKColor Colour, float Weight, ushort[] Glyphs, SKPoint[] Places, float Left, float Width,
    DrawnSprite? Icon, string? Link);
