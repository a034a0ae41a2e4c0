using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quorvex.Content;

/// <summary>A value with a short notation of its own.</summary>
internal interface IWritten<T> where T : IWritten<T>
{
    /// <exception cref="FormatException">The text is not in this notation.</exception>
    static abstract T Parse(string text);
}

/// <summary>Reads it from a text, a number, or a list of texts that belong together.</summary>
internal sealed class WrittenReader<T> : JsonConverter<T> where T : IWritten<T>
{
    public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        var text = reader.TokenType switch
        {
            JsonTokenType.String => reader.GetString()!,
            JsonTokenType.Number => reader.GetSingle().ToString("R", CultureInfo.InvariantCulture),
            JsonTokenType.StartArray => string.Join(' ', JsonSerializer.Deserialize<string[]>(ref reader, options)!),
            _ => throw new JsonException("a text or a number should stand here"),
        };
        try
        {
            return T.Parse(text);
        }
        catch (FormatException error)
        {
            throw new JsonException(error.Message);
        }
    }

    public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => throw new NotSupportedException();
}
