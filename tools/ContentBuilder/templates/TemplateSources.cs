using System.Globalization;
using System.Text.Json;

namespace Quorvex.Content;

/// <summary>The templates and data files of the content folder, with their shared parts put in.</summary>
internal sealed class TemplateSources
{
    private readonly string folder;
    private readonly MistakeReport report;
    private readonly References? references;
    private readonly HashSet<string>? effects;
    private readonly PartExpander expander;
    private readonly Dictionary<string, string> partFiles = [];
    private readonly Dictionary<string, Element?> parts = [];

    /// <param name="references">Find the records that settings name; without them such names stay.</param>
    /// <param name="effects">The names that particles may take; without them any will do.</param>
    public TemplateSources(string folder, MistakeReport report, References? references = null, HashSet<string>? effects = null)
    {
        (this.folder, this.report, this.references, this.effects) = (folder, report, references, effects);
        expander = new PartExpander(Part, report);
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
        if (expander.Expand(source) is not { } root)
            return null;
        if (ElementFile.Extension(root) is not null)
        {
            NumberRecords(root);
            CheckEffects(root);
            return root;
        }
        report(root.Place, $"<{root.Name}> cannot be the root of a file; it is <ui>, <node>, <data>, <clip> or <material>");
        return null;
    }

    /// <summary>Puts numbers in the place of names: "@Category/name" anywhere, and texts in textid.</summary>
    private void NumberRecords(Element element)
    {
        for (var i = 0; i < element.Settings.Count && references is not null; i++)
        {
            var setting = element.Settings[i];
            var isText = setting.Name == "textid";
            if (!isText && !setting.Value.StartsWith('@'))
                continue;
            var kind = References.TryNumber(setting.Value, out _) ? JsonValueKind.Number : JsonValueKind.String;
            var node = new Node(new(setting.Place.File, setting.Place.Line), kind, setting.Value);
            if ((isText ? references.Resolve(null, ["String"], node)?.ID : references.Replacement(null, node)) is { } number)
                element.Settings[i] = setting with { Value = Convert.ToString(number, CultureInfo.InvariantCulture)! };
        }
        foreach (var child in element.Children)
            NumberRecords(child);
    }

    private void CheckEffects(Element element)
    {
        if (element.Name == "particles" && element.Find("effect") is { } effect && effects?.Contains(effect.Value) == false)
            report(effect.Place, $"there is no effect {effect.Value}{Likeness.Hint(effect.Value, effects)}");
        foreach (var child in element.Children)
            CheckEffects(child);
    }

    /// <summary>Folders only sort the parts: each is known by its name alone.</summary>
    private void FindParts()
    {
        var root = Path.Combine(folder, "parts");
        string[] files = Directory.Exists(root) ? Directory.GetFiles(root, "*.xml", SearchOption.AllDirectories) : [];
        foreach (var path in files.Order(StringComparer.Ordinal))
        {
            var (name, file) = (Path.GetFileNameWithoutExtension(path), Path.GetRelativePath(folder, path).Replace('\\', '/'));
            if (!partFiles.TryAdd(name, file))
                report(new SourceLine(file, 1), $"there is already a part {name}: {partFiles[name]}");
        }
    }

    private Element? Part(string name)
    {
        if (!parts.TryGetValue(name, out var part))
            parts.Add(name, part = partFiles.TryGetValue(name, out var file) ? Parse(file) : null);
        return part;
    }

    private Element? Parse(string file)
    {
        using var stream = File.OpenRead(Path.Combine(folder, file));
        return ElementXml.Read(stream, file, report);
    }
}
