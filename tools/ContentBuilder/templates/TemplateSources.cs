namespace Quorvex.Content;

/// <summary>The templates and data files of the content folder, with their shared parts put in.</summary>
internal sealed class TemplateSources
{
    private readonly string _folder;
    private readonly MistakeReport _report;
    private readonly PartExpander _expander;
    private readonly Dictionary<string, Element?> _parts = [];

    public TemplateSources(string folder, MistakeReport report)
    {
        (_folder, _report) = (folder, report);
        _expander = new PartExpander(Part, report);
    }

    /// <summary>The root of a file, null after a mistake that leaves nothing of it.</summary>
    public Element? Read(string file)
    {
        if (Parse(file) is not { } source || _expander.Expand(source) is not { } root)
            return null;
        if (ElementFile.Extension(root) is not null)
            return root;
        _report(root.Place, $"<{root.Name}> cannot be the root of a file; it is <ui>, <node>, <data>, <clip> or <material>");
        return null;
    }

    private Element? Part(string name)
    {
        if (!_parts.TryGetValue(name, out var part))
            _parts.Add(name, part = File.Exists(Path.Combine(_folder, $"parts/{name}.xml")) ? Parse($"parts/{name}.xml") : null);
        return part;
    }

    private Element? Parse(string file)
    {
        using var stream = File.OpenRead(Path.Combine(_folder, file));
        return ElementXml.Read(stream, file, _report);
    }
}
