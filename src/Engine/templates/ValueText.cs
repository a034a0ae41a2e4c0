using System.Globalization;
using System.Numerics;

namespace Quorvex;

/// <summary>Reads plain values as templates write them: numbers, flags, enumeration names, "1,2,3", "#RRGGBBAA".</summary>
internal static class ValueText
{
    public static bool TryRead(Type type, string text, out object? value)
    {
        value = Nullable.GetUnderlyingType(type) is { } inner ? Read(inner, text) : Read(type, text);
        return value is not null;
    }

    /// <summary>Whether the type is a plain value at all.</summary>
    public static bool Knows(Type type) => (Nullable.GetUnderlyingType(type) ?? type) is var plain &&
        (plain.IsPrimitive || plain.IsEnum || plain == typeof(string) || plain == typeof(Color) || plain == typeof(Curve) ||
        plain == typeof(Vector2) || plain == typeof(Vector3) || plain == typeof(Vector4) || plain == typeof(Byte2));

    /// <summary>How a value of this type is written, for messages.</summary>
    public static string Describe(Type type) =>
        type == typeof(bool) ? "true or false"
        : type.IsEnum ? $"one of {string.Join(", ", Enum.GetNames(type))}"
        : type == typeof(float) || type == typeof(double) ? "a number"
        : type == typeof(int) || type == typeof(long) ? "a whole number"
        : type == typeof(Color) ? "a colour, #RRGGBB or #RRGGBBAA"
        : type == typeof(Curve) ? "a curve, \"0:0 1:1\""
        : type == typeof(Vector2) ? "two numbers, \"1,2\""
        : type == typeof(Byte2) ? "column and row, \"1,2\""
        : type == typeof(Vector3) ? "three numbers, \"1,2,3\""
        : type == typeof(Vector4) ? "four numbers, \"1,2,3,4\""
        : type.Name;

    private static object? Read(Type type, string text)
    {
        if (type == typeof(string)) return text;
        if (type == typeof(bool)) return text switch { "true" => true, "false" => false, _ => null };
        if (type.IsEnum) return Enum.TryParse(type, text, out var name) && !char.IsAsciiDigit(text[0]) && text[0] != '-' ? name : null;
        if (type == typeof(Color)) return Color.TryParse(text, out var color) ? color : null;
        if (type == typeof(Curve)) return Curve.TryParse(text);
        if (type == typeof(Vector2)) return Numbers(text, 2) is { } two ? new Vector2(two) : null;
        if (type == typeof(Vector3)) return Numbers(text, 3) is { } three ? new Vector3(three) : null;
        if (type == typeof(Vector4)) return Numbers(text, 4) is { } four ? new Vector4(four) : null;
        if (type == typeof(Byte2))
            return text.Split(',') is [var x, var y] && Read(typeof(byte), x) is byte column && Read(typeof(byte), y) is byte row ? new Byte2(column, row) : null;
        if (type == typeof(float)) return float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var part) ? part : null;
        if (type == typeof(double)) return double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var real) ? real : null;
        if (type == typeof(int)) return int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var whole) ? whole : null;
        if (type == typeof(long)) return long.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var large) ? large : null;
        if (type == typeof(byte)) return byte.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var small) ? small : null;
        return null;
    }

    private static float[]? Numbers(string text, int count)
    {
        var parts = text.Split(',');
        var numbers = new float[count];
        if (parts.Length != count)
            return null;
        for (var i = 0; i < count; i++)
            if (!float.TryParse(parts[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]))
                return null;
        return numbers;
    }
}
