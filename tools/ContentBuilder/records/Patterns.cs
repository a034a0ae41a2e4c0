using System.Text.Json;

namespace Quorvex.Content;

/// <summary>Fills in "like": a record takes over the fields of another one, or of a pattern, and changes some.</summary>
internal sealed class Patterns(IEnumerable<RecordEntry> entries, MistakeList mistakes)
{
    public const string Like = "like";

    private readonly Dictionary<(string, string), Node> bodies = entries
        .Where(entry => entry.Name != "")
        .DistinctBy(entry => (entry.Category, entry.Name))
        .ToDictionary(entry => (entry.Category, entry.Name), entry => entry.Body);

    public Node Complete(string category, Node body, int depth = 0)
    {
        if (body.Find(Like) is not { } like) return body;
        var own = Without(body, Like);
        var name = like.Text.StartsWith('@') ? like.Text[1..] : "";
        if (!bodies.TryGetValue((category, name), out var model))
        {
            var known = bodies.Keys.Where(key => key.Item1 == category).Select(key => "@" + key.Item2);
            mistakes.Add(like.Place, $"there is no {category} \"{like.Text}\" to be like{Likeness.Hint(like.Text, known)}");
            return own;
        }
        if (depth > 10)
        {
            mistakes.Add(like.Place, $"\"{like.Text}\" is like itself");
            return own;
        }
        return Merge(Complete(category, model, depth + 1), own);
    }

    /// <summary>Objects inside are merged as well, so that a record can change one value of an effect that it takes over.</summary>
    private static Node Merge(Node below, Node above)
    {
        if (below.Kind != JsonValueKind.Object || above.Kind != JsonValueKind.Object || above.Find(Like) is not null) return above;
        var members = below.Members
            .Select(member => above.Find(member.Name) is { } own ? member with { Value = Merge(member.Value, own) } : member)
            .Concat(above.Members.Where(member => below.Find(member.Name) is null));
        return new(above.Place, JsonValueKind.Object) { Members = members.ToList() };
    }

    private static Node Without(Node node, string name) =>
        new(node.Place, node.Kind) { Members = node.Members.FindAll(member => member.Name != name) };
}
