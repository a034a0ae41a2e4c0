using System.Collections.Concurrent;
using System.Globalization;
using System.Text.Json;

namespace Quorvex;

/// <summary>
/// Reads the texts of records that hold more than text. The content builder checks them all; should one be wrong still, that
/// is logged once and counts as nothing, so that it stops neither the other records nor the game.
/// </summary>
public static class RecordTexts
{
    public const string DateForm = "yyyy-MM-dd HH:mm:ss";

    private static readonly SheetTable<ConcurrentDictionary<string, JsonElement?>> Parsed = new(() => new());

    /// <summary>The value of a JSON text; none for null and for what is no JSON. Texts of the data sheet are parsed once.</summary>
    public static JsonElement? Json(CoreObjectProxy record, string text) =>
        record.isStatic ? Parsed.Value.GetOrAdd(text, Parse) : Parse(text);

    /// <summary>A moment in UTC; none where the text is empty.</summary>
    public static DateTime? Date(CoreObjectProxy record, string text)
    {
        if (text.Length == 0) return null;
        if (DateTime.TryParseExact(text, DateForm, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date)) return date;
        Log.ErrorOnce($"{record.ID} has \"{text}\" where a date belongs");
        return null;
    }

    /// <summary>Whole numbers with separators between them; a part that is none counts as 0.</summary>
    public static List<int> Numbers(CoreObjectProxy record, string text, char separator = ',')
    {
        var numbers = new List<int>();
        foreach (var part in text.AsSpan().Split(separator))
        {
            if (!TryNumber(text.AsSpan(part), out var number)) Log.ErrorOnce($"{record.ID} has \"{text}\" where whole numbers belong");
            numbers.Add(number);
        }
        return numbers;
    }

    public static bool TryNumber(ReadOnlySpan<char> text, out int number) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out number);

    public static bool TryNumber(this JsonElement value, out int number)
    {
        number = 0;
        return value.ValueKind == JsonValueKind.Number && value.TryGetInt32(out number);
    }

    /// <summary>The number at a place of an array; 0 where there is none.</summary>
    public static int NumberAt(this JsonElement list, int index) =>
        list.ValueKind == JsonValueKind.Array && index < list.GetArrayLength() && list[index].TryNumber(out var number) ? number : 0;

    public static JsonElement? Member(this JsonElement value, string name) =>
        value.ValueKind == JsonValueKind.Object && value.TryGetProperty(name, out var member) ? member : null;

    public static IEnumerable<JsonProperty> Members(this JsonElement? value) =>
        value is { ValueKind: JsonValueKind.Object } found ? found.EnumerateObject() : [];

    private static JsonElement? Parse(string text)
    {
        try
        {
            return JsonElement.Parse(text) is { ValueKind: not JsonValueKind.Null } value ? value : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
