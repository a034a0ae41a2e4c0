using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Quorvex.Content;

internal readonly record struct Member(string Name, Place Place, Node Value);

/// <summary>A JSON value that knows where it stands.</summary>
internal sealed class Node(Place place, JsonValueKind kind, string text = "")
{
    public Place Place { get; } = place;
    public JsonValueKind Kind { get; } = kind;

    /// <summary>A text, or a number as it was written.</summary>
    public string Text { get; } = text;
    public List<Member> Members { get; init; } = [];
    public List<Node> Items { get; init; } = [];

    public Node? Find(string name) => Members.Find(member => member.Name == name).Value;

    public Node WithMembers(Func<Member, Member> change) => new(Place, Kind, Text) { Members = Members.Select(change).ToList(), Items = Items };

    /// <summary>The place of the value that a path such as "$.units.5.clips" leads to, or of the last one on the way; null for none.</summary>
    public Place? Follow(string path)
    {
        var rest = path.TrimStart('$');
        Place? reached = null;
        for (var node = this; node is not null;)
        {
            var step = node.Members.Find(member =>
                rest.StartsWith($".{member.Name}", StringComparison.Ordinal) && rest.Length == member.Name.Length + 1
                || rest.StartsWith($".{member.Name}.", StringComparison.Ordinal) || rest.StartsWith($".{member.Name}[", StringComparison.Ordinal));
            if (step.Value is null) break;
            (reached, rest, node) = (step.Place, rest[(step.Name.Length + 1)..], step.Value);
        }
        return reached;
    }

    /// <summary>The value without blanks and comments.</summary>
    /// <param name="replace">May give another text, or a number, for a node; null leaves it.</param>
    public string ToJson(Func<Node, object?>? replace = null)
    {
        using var stream = new MemoryStream();
        using (var writer = new Utf8JsonWriter(stream, new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping }))
            Write(writer, replace ?? (_ => null));
        return Encoding.UTF8.GetString(stream.ToArray());
    }

    private void Write(Utf8JsonWriter writer, Func<Node, object?> replace)
    {
        var replacement = replace(this);
        if (replacement is int number) writer.WriteNumberValue(number);
        else if (replacement is string text) writer.WriteStringValue(text);
        else if (Kind == JsonValueKind.String) writer.WriteStringValue(Text);
        else if (Kind == JsonValueKind.Object)
        {
            writer.WriteStartObject();
            foreach (var member in Members)
            {
                writer.WritePropertyName(member.Name);
                member.Value.Write(writer, replace);
            }
            writer.WriteEndObject();
        }
        else if (Kind == JsonValueKind.Array)
        {
            writer.WriteStartArray();
            foreach (var item in Items)
                item.Write(writer, replace);
            writer.WriteEndArray();
        }
        else
        {
            writer.WriteRawValue(Text);
        }
    }
}
