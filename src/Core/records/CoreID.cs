/*
 * Pairs a category with a number as an immutable value, by which the store keys its records.
 * Equality, hash, order and text all go through Category, so a missing category counts as an empty
 * one. FromCombined parses the text that CombinedID makes, and read takes back the bytes that
 * write puts out.
 */
using System.Globalization;

namespace Quorvex;

/// <summary>Names a record: its category and its number in there. Negative numbers name dynamic records.</summary>
public readonly struct CoreID(string? category, int id) : IEquatable<CoreID>, IComparable<CoreID>, IComparable
{
    public static readonly CoreID Empty = new("", 0);

    /// <summary>
    /// Null in default(CoreID), which runs no constructor; Category turns it into "", so that value
    /// equals Empty and hashes like it.
    /// </summary>
    private readonly string? category = category;

    public string Category => this.category ?? "";
    public int ID { get; } = id;
    public string CombinedID => string.Create(CultureInfo.InvariantCulture, $"{Category}:{ID}");

    /// <summary>The identity that a text such as "Card:7" names; <see cref="Empty"/> for any other text.</summary>
    public static CoreID FromCombined(string text)
    {
        // Exactly one colon is accepted: "Card:7" gives two parts, "a:b:7" gives three and so
        // Empty.
        var parts = text.Split(':');
        return parts.Length == 2 && int.TryParse(parts[1], NumberStyles.Integer, CultureInfo.InvariantCulture, out var id)
            ? new(parts[0], id)
            : Empty;
    }

    /// <summary>
    /// Arguments are evaluated from left to right, so the category is read before the number, as
    /// write orders them.
    /// </summary>
    public static CoreID read(ref ByteReader reader, string likelyCategory = "") => new(reader.Str(likelyCategory), reader.Int32());

    public static void write(ByteWriter writer, CoreID id)
    {
        writer.Str(id.Category);
        writer.Int32(id.ID);
    }

    public bool Equals(CoreID other) => ID == other.ID && Category == other.Category;
    public override bool Equals(object? obj) => obj is CoreID other && Equals(other);
    public override int GetHashCode() => HashCode.Combine(Category, ID);
    public override string ToString() => CombinedID;

    public int CompareTo(CoreID other)
    {
        // Ordinal, so culture cannot change the order; numbers decide only within one category,
        // Card:-1 before Card:7.
        var order = string.CompareOrdinal(Category, other.Category);
        return order != 0 ? order : ID.CompareTo(other.ID);
    }

    public int CompareTo(object? obj) => obj is CoreID other ? CompareTo(other) : -1;

    public static bool operator ==(CoreID left, CoreID right) => left.Equals(right);
    public static bool operator !=(CoreID left, CoreID right) => !left.Equals(right);
    public static bool operator <(CoreID left, CoreID right) => left.CompareTo(right) < 0;
    public static bool operator >(CoreID left, CoreID right) => left.CompareTo(right) > 0;
    public static bool operator <=(CoreID left, CoreID right) => left.CompareTo(right) <= 0;
    public static bool operator >=(CoreID left, CoreID right) => left.CompareTo(right) >= 0;
}
