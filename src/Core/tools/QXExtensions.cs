using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Numerics;

namespace Quorvex;

public static class QXExtensions
{
    /// <summary>
    /// Whether the object is there, despite the name; logs the message where it is not.
    /// </summary>
    public static bool IsInvalid([NotNullWhen(true)] this object? value, string? missing)
    {
        if (value is null && missing is not null) Log.Write(missing);
        return value is not null;
    }

    public static int LowerBound(int upper, Func<int, int> compare) => LowerBound(0, upper, compare);

    /// <summary>
    /// The first index that does not compare below zero, or <paramref name="upper"/>. The callback compares the element at
    /// an index with the one that is sought.
    /// </summary>
    public static int LowerBound(int lower, int upper, Func<int, int> compare)
    {
        while (lower < upper)
        {
            var middle = lower + (upper - lower >> 1);
            if (compare(middle) < 0) lower = middle + 1;
            else upper = middle;
        }
        return upper;
    }

    /// <summary>The first index that compares equal, or -1.</summary>
    public static int BinarySearch(int upper, Func<int, int> compare)
    {
        var index = LowerBound(upper, compare);
        return index < upper && compare(index) == 0 ? index : -1;
    }

    /// <summary>Turns a vector counter-clockwise. For what is drawn; battles turn by <see cref="Rotation"/>.</summary>
    public static Vector2 Rotate(this Vector2 vector, float radian)
    {
        var (sin, cos) = MathF.SinCos(radian);
        return new(vector.X * cos - vector.Y * sin, vector.X * sin + vector.Y * cos);
    }

    [return: NotNullIfNotNull(nameof(texts))]
    public static int[]? ToIntArray(this string[]? texts) =>
        texts is null ? null : Array.ConvertAll(texts, static text => int.Parse(text, CultureInfo.InvariantCulture));
}
