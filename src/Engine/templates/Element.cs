namespace Quorvex;

/// <summary>An element of a template or data file.</summary>
internal sealed class Element(string name, SourceLine place)
{
    public string Name { get; } = name;
    public SourceLine Place { get; } = place;
    public List<Setting> Settings { get; init; } = [];
    public List<Element> Children { get; init; } = [];

    public Setting? Find(string setting)
    {
        foreach (var candidate in Settings)
            if (candidate.Name == setting)
                return candidate;
        return null;
    }
}

/// <summary>An attribute of an element.</summary>
/// <param name="Scope">Tells apart the ids of a file and of each use of a shared part in it.</param>
internal sealed record Setting(string Name, string Value, SourceLine Place, int Scope = 0);
