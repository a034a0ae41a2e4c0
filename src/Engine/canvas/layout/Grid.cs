using System.Numerics;

namespace Quorvex;

/// <summary>Children in cells of one size, row by row. A last row that is not full is aligned by itself.</summary>
public sealed class Grid : LayoutGroup
{
    private int columns;
    private Vector2 cell;
    private float rowGap = -1;

    /// <summary>Cells in a row; 0 takes as many as fit.</summary>
    public int Columns { get => columns; set => Set(ref columns, value); }

    /// <summary>Size of a cell; a side of 0 takes the largest child's.</summary>
    public Vector2 Cell { get => cell; set => Set(ref cell, value); }

    /// <summary>Distance between rows, when it is not that between columns.</summary>
    public float RowGap { get => rowGap < 0 ? Gap : rowGap; set => Set(ref rowGap, value); }

    protected internal override Vector2 Measure(float width)
    {
        var (size, across, count) = Cells(width);
        var rows = (count + across - 1) / across;
        across = Math.Min(across, Math.Max(1, count));
        return Border + new Vector2(across * (size.X + Gap) - Gap, Math.Max(0, rows * (size.Y + RowGap) - RowGap));
    }

    protected internal override void Arrange(Vector2 size)
    {
        var (box, across, count) = Cells(size.X);
        var rest = size - Measure(size.X);
        if (Stretch.HasFlag(Stretch.Width) && rest.X > 0)
            (box.X, rest.X) = (box.X + rest.X / Math.Min(across, Math.Max(1, count)), 0);
        var top = Padding.Y + rest.Y * Align.Down();

        var i = 0;
        foreach (var child in Node.Children)
        {
            if (!Takes(child))
                continue;
            var (column, row) = (i % across, i / across);
            var missing = Math.Max(0, Math.Min(across, count) - (count - row * across));
            var left = Padding.X + (rest.X + missing * (box.X + Gap)) * Align.Across();
            Put(child, new(left + column * (box.X + Gap), size.Y - top - row * (box.Y + RowGap) - box.Y, box.X, box.Y), size.X);
            i++;
        }
    }

    private (Vector2 Size, int Across, int Count) Cells(float width)
    {
        var (size, count) = (Vector2.Zero, 0);
        foreach (var child in Node.Children)
            if (Takes(child))
            {
                size = Vector2.Max(size, cell.X > 0 && cell.Y > 0 ? cell : LayoutTree.Wish((UiNode)child, width - Border.X));
                count++;
            }
        size = new(cell.X > 0 ? cell.X : size.X, cell.Y > 0 ? cell.Y : size.Y);
        var fitting = (int)((width - Border.X + Gap + 0.01f) / MathF.Max(1, size.X + Gap));
        return (size, columns > 0 ? columns : Math.Max(1, fitting), count);
    }
}
