using System.Globalization;
using System.Text.Json;

namespace Quorvex.Content;

/// <summary>The templates and data files of the content folder, with their shared parts put in.</summary>
internal sealed class TemplateSources
{
    private readonly string _folder;
    private readonly MistakeReport _report;
    private readonly References? _references;
    private readonly HashSet<string>? _effects;
    private readonly PartExpander _expander;
    private readonly Dictionary<string, string> _partFiles = [];
    private readonly Dictionary<string, Element?> _parts = [];

    /// <param name="references">Find the records that settings name; without them such names stay.</param>
    /// <param name="effects">The names that particles may take; without them any will do.</param>
    public TemplateSources(string folder, MistakeReport report, References? references = null, HashSet<string>? effects = null)
    {
        (_folder, _report, _references, _effects) = (folder, report, references, effects);
        _expander = new PartExpander(Part, report);
        FindParts();
    }

    /// <summary>The root of a file, null after a mistake that leaves nothing of it.</summary>
    public Element? Read(string file)
    {
        return Parse(file) is { } source ? Complete(source) : null;
    }

    /// <summary>What a file would give that only uses this part.</summary>
    public Element? Make(string part, Place place, params (string Name, string Value)[] parameters)
    {
        var line = new SourceLine(place.File, place.Line);
        return Complete(new Element("use", line)
        {
            Settings = [new("part", part, line), .. parameters.Select(given => new Setting(given.Name, given.Value, line))],
        });
    }

    private Element? Complete(Element source)
    {
        if (_expander.Expand(source) is not { } root)
            return null;
        if (ElementFile.Extension(root) is not null)
        {
            NumberRecords(root);
            CheckEffects(root);
            return root;
        }
        _report(root.Place, $"<{root.Name}> cannot be the root of a file; it is <ui>, <node>, <data>, <clip> or <material>");
        return null;
    }

    /// <summary>Puts numbers in the place of names: "@Category/name" anywhere, and texts in textid.</summary>
    private void NumberRecords(Element element)
    {
        for (var i = 0; i < element.Settings.Count && _references is not null; i++)
        {
            var setting = element.Settings[i];
            var isText = setting.Name == "textid";
            if (!isText && !setting.Value.StartsWith('@'))
                continue;
            var kind = References.TryNumber(setting.Value, out _) ? JsonValueKind.Number : JsonValueKind.String;
            var node = new Node(new(setting.Place.File, setting.Place.Line), kind, setting.Value);
            if ((isText ? _references.Resolve(null, ["String"], node)?.ID : _references.Replacement(null, node)) is { } number)
                element.Settings[i] = setting with { Value = Convert.ToString(number, CultureInfo.InvariantCulture)! };
        }
        foreach (var child in element.Children)
            NumberRecords(child);
    }

    private void CheckEffects(Element element)
    {
        if (element.Name == "particles" && element.Find("effect") is { } effect && _effects?.Contains(effect.Value) == false)
            _report(effect.Place, $"there is no effect {effect.Value}{Likeness.Hint(effect.Value, _effects)}");
        foreach (var child in element.Children)
            CheckEffects(child);
    }

    /// <summary>Folders only sort the parts: each is known by its name alone.</summary>
    private void FindParts()
    {
        var root = Path.Combine(_folder, "parts");
        string[] files = Directory.Exists(root) ? Directory.GetFiles(root, "*.xml", SearchOption.AllDirectories) : [];
        foreach (var path in files.Order(StringComparer.Ordinal))
        {
            var (name, file) = (Path.GetFileNameWithoutExtension(path), Path.GetRelativePath(_folder, path).Replace('\\', '/'));
            if (!_partFiles.TryAdd(name, file))
                _report(new SourceLine(file, 1), $"there is already a part {name}: {_partFiles[name]}");
        }
    }

    private Element? Part(string name)
    {
        if (!_parts.TryGetValue(name, out var part))
            _parts.Add(name, part = _partFiles.TryGetValue(name, out var file) ? Parse(file) : null);
        return part;
    }

    private Element? Parse(string file)
    {
        using var stream = File.OpenRead(Path.Combine(_folder, file));
        return ElementXml.Read(stream, file, _report);
    }
}
