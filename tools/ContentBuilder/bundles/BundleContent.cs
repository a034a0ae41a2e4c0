namespace Quorvex.Content;

/// <summary>What will stand in one bundle.</summary>
internal sealed class BundleContent(string name)
{
    public string Name { get; } = name;

    /// <summary>By name with extension, in the order in which they are packed.</summary>
    public SortedDictionary<string, byte[]> Files { get; } = new(StringComparer.Ordinal);

    /// <summary>The bundles its own templates refer to.</summary>
    public SortedSet<string> Refers { get; } = new(StringComparer.Ordinal);

    /// <summary>All bundles it needs, indirect ones included.</summary>
    public IReadOnlyList<string> Needs { get; set; } = [];
}
