using System.Text;

namespace Quorvex;

/// <summary>What a bundle says of itself: name, all bundles it needs, indirect ones included, and its files.</summary>
internal sealed record BundleManifest(string Name, IReadOnlyList<string> Needs, IReadOnlyList<string> Files)
{
    /// <summary>The entry of the archive that holds it.</summary>
    public const string Entry = "bundle.txt";

    public string Write()
    {
        var text = new StringBuilder($"bundle {Name}\n");
        foreach (var name in Needs)
            text.Append("needs ").Append(name).Append('\n');
        foreach (var file in Files)
            text.Append("holds ").Append(file).Append('\n');
        return text.ToString();
    }

    /// <exception cref="InvalidDataException">The text is no manifest.</exception>
    public static BundleManifest Read(string text)
    {
        var lines = text.Split('\n', StringSplitOptions.RemoveEmptyEntries);
        return new(Words("bundle ").SingleOrDefault() ?? throw new InvalidDataException("the manifest has no name"),
            [.. Words("needs ")], [.. Words("holds ")]);

        IEnumerable<string> Words(string key) =>
            lines.Where(line => line.StartsWith(key, StringComparison.Ordinal)).Select(line => line[key.Length..]);
    }
}
