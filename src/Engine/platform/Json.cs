using System.Diagnostics.CodeAnalysis;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Quorvex;

/// <summary>
/// The one JSON form of stored and sent objects: public fields by their exact names in declared order, compact, letters of
/// all scripts as they are.
/// </summary>
public static class Json
{
    public static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        IgnoreReadOnlyProperties = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { PutInheritedFirst } },
    };

    public static string Write<T>(T value) => JsonSerializer.Serialize(value, Options);

    /// <exception cref="JsonException">The text is no JSON or does not fit the type.</exception>
    public static T? Read<T>(string text) => JsonSerializer.Deserialize<T>(text, Options);

    /// <summary>False when the text is empty, damaged or does not fit the type.</summary>
    public static bool TryRead<T>(string? text, [MaybeNullWhen(false)] out T value)
    {
        value = default;
        if (string.IsNullOrEmpty(text))
            return false;
        try
        {
            value = Read<T>(text);
        }
        catch (JsonException)
        {
            // The caller knows what to say about it.
        }
        return value is not null;
    }

    private static void PutInheritedFirst(JsonTypeInfo type)
    {
        foreach (var member in type.Properties)
            for (var declaring = member.DeclaringType; declaring.BaseType is { } parent; declaring = parent)
                member.Order++;
    }
}
