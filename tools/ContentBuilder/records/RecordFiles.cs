using System.Globalization;
using System.Text.Json;

namespace Quorvex.Content;

/// <summary>A record as its file shows it. One without a number is a pattern that others build on.</summary>
internal sealed record RecordEntry(string Category, int? Number, string Name, Place Place, Node Body);

/// <summary>Reads content/records: in each file the categories, in each category its records under "NUMBER NAME".</summary>
internal static class RecordFiles
{
    public const string Folder = "records";

    /// <summary>All records, by the names of their files and as they stand in them; the game relies on this order.</summary>
    public static List<RecordEntry> Read(string source, Catalogue catalogue, MistakeList mistakes)
    {
        var entries = new List<RecordEntry>();
        var files = Directory.EnumerateFiles(Path.Combine(source, Folder), "*.json", SearchOption.AllDirectories)
            .Select(path => Path.GetRelativePath(source, path).Replace('\\', '/'));
        foreach (var file in files.Order(StringComparer.Ordinal))
        {
            if (JsonSource.Read(source, file, mistakes) is not { } root) continue;
            if (root.Kind != JsonValueKind.Object) mistakes.Add(root.Place, "expected an object with the categories of the records");
            foreach (var category in root.Members)
            {
                if (!catalogue.Has(category.Name))
                    mistakes.Add(category.Place, $"there is no category {category.Name}{Likeness.Hint(category.Name, catalogue.Categories)}");
                else if (category.Value.Kind != JsonValueKind.Object)
                    mistakes.Add(category.Value.Place, "expected an object with the records under \"NUMBER NAME\"");
                else
                    entries.AddRange(category.Value.Members.Select(member => Entry(category.Name, member, mistakes)).OfType<RecordEntry>());
            }
        }
        return entries;
    }

    private static RecordEntry? Entry(string category, Member member, MistakeList mistakes)
    {
        var words = member.Name.Split(' ');
        var numbered = int.TryParse(words[0], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number);
        var name = words.Length > 1 ? words[1] : numbered ? "" : words[0];
        if (words.Length > (numbered ? 2 : 1) || (name == "" && !numbered) || name.Contains('/', StringComparison.Ordinal))
        {
            mistakes.Add(member.Place, $"\"{member.Name}\" is no \"NUMBER NAME\"; a name has no blanks and no slashes");
            return null;
        }
        if (numbered && number <= 0)
        {
            mistakes.Add(member.Place, "numbers of records start at 1: 0 stands for none, and negative ones belong to players");
            return null;
        }
        return new(category, numbered ? number : null, name, member.Place, member.Value);
    }
}
