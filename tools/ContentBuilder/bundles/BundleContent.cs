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

    public bool Has(string asset) => Files.Keys.Any(file => Path.GetFileNameWithoutExtension(file) == asset);

    /// <summary>Adds a template or data asset.</summary>
    public void Add(string asset, Element root)
    {
        Files.Add(asset + ElementFile.Extension(root), ElementFile.Write(root));
        AddReferences(root);
    }

    /// <summary>Any "bundle:asset" counts. A text that looks like one only makes its bundle open earlier.</summary>
    private void AddReferences(Element element)
    {
        // A drawing has a folder; a name alone belongs to the shared sprites.
        if (element.Find("sprite") is { Value: var sprite } && sprite.AsSpan().IndexOfAny('/', ':') < 0)
            Refers.Add(Assets.SharedSprites);
        foreach (var setting in element.Settings)
            if (setting.Value.Contains(':', StringComparison.Ordinal))
                foreach (var word in setting.Value.Split([' ', '(', ')', ';'], StringSplitOptions.RemoveEmptyEntries))
                    if (word.IndexOf(':') is var colon and > 0 && colon < word.Length - 1)
                        Refers.Add(word[..colon]);
        foreach (var child in element.Children)
            AddReferences(child);
    }
}
