using System.Text;
using System.Text.Json;

namespace Quorvex.Content;

/// <summary>Reads JSON with comments and trailing commas, and keeps the line of every value.</summary>
internal sealed class JsonSource
{
    private static readonly JsonReaderOptions Options = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    private readonly Func<long, Place> placeAt;
    private readonly MistakeList mistakes;

    private JsonSource(Func<long, Place> placeAt, MistakeList mistakes) => (this.placeAt, this.mistakes) = (placeAt, mistakes);

    /// <summary>A file of the content folder, or null after a mistake in its syntax.</summary>
    public static Node? Read(string folder, string file, MistakeList mistakes)
    {
        ReadOnlySpan<byte> bytes = File.ReadAllBytes(Path.Combine(folder, file));
        if (bytes.StartsWith(Encoding.UTF8.Preamble)) bytes = bytes[Encoding.UTF8.Preamble.Length..];
        var lineEnds = new List<long>();
        for (var i = 0; i < bytes.Length; i++)
            if (bytes[i] == '\n') lineEnds.Add(i);
        return new JsonSource(PlaceAt, mistakes).Parse(bytes);

        Place PlaceAt(long offset) => new(file, (lineEnds.BinarySearch(offset) is var line && line < 0 ? ~line : line) + 1);
    }

    /// <summary>JSON that stands in a text of a source file.</summary>
    public static Node? Parse(string text, Place place, MistakeList mistakes) =>
        new JsonSource(_ => place, mistakes).Parse(Encoding.UTF8.GetBytes(text));

    private Node? Parse(ReadOnlySpan<byte> bytes)
    {
        var reader = new Utf8JsonReader(bytes, Options);
        try
        {
            reader.Read();
            var node = Value(ref reader);
            reader.Read();
            return node;
        }
        catch (JsonException error)
        {
            // The reader counts the line where it gave up from 0, and repeats it in its message.
            var place = placeAt(reader.BytesConsumed);
            var line = error.LineNumber is { } number && place.Line <= number ? (int)number + 1 : place.Line;
            mistakes.Add(place with { Line = line }, error.Message.Split(" LineNumber:")[0]);
            return null;
        }
    }

    private Node Value(ref Utf8JsonReader reader)
    {
        var place = placeAt(reader.TokenStartIndex);
        switch (reader.TokenType)
        {
            case JsonTokenType.StartObject:
                var members = new List<Member>();
                while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
                {
                    var (name, at) = (reader.GetString()!, placeAt(reader.TokenStartIndex));
                    reader.Read();
                    if (members.Exists(member => member.Name == name)) mistakes.Add(at, $"\"{name}\" stands here a second time");
                    members.Add(new(name, at, Value(ref reader)));
                }
                return new(place, JsonValueKind.Object) { Members = members };
            case JsonTokenType.StartArray:
                var items = new List<Node>();
                while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
                    items.Add(Value(ref reader));
                return new(place, JsonValueKind.Array) { Items = items };
            case JsonTokenType.String:
                return new(place, JsonValueKind.String, reader.GetString()!);
            default:
                var kind = reader.TokenType switch
                {
                    JsonTokenType.Number => JsonValueKind.Number,
                    JsonTokenType.True => JsonValueKind.True,
                    JsonTokenType.False => JsonValueKind.False,
                    _ => JsonValueKind.Null,
                };
                return new(place, kind, Encoding.UTF8.GetString(reader.ValueSpan));
        }
    }
}
