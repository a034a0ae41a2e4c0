namespace Quorvex;

/// <summary>
/// Puts shared parts in the place of the <c>use</c> elements that name them: <c>$name</c> takes a parameter,
/// <c>content</c> the children of the use.
/// </summary>
/// <param name="read">Gives the root of a part, null when there is none or it was reported as damaged.</param>
internal sealed class PartExpander(Func<string, Element?> read, MistakeReport report)
{
    private readonly Dictionary<string, HashSet<string>> declared = [];
    private readonly Stack<string> open = new();
    private int scopes;

    /// <summary>The file without any <c>use</c>; null when its root is one that cannot be resolved.</summary>
    public Element? Expand(Element root)
    {
        scopes = 0;
        return Expand(root, new Frame(0, [], null, null));
    }

    private Element? Expand(Element source, Frame frame)
    {
        var settings = source.Settings.Select(setting => Resolve(setting, frame)).OfType<Setting>().ToList();
        if (source.Name == "use")
            return Use(source, settings, frame);
        var element = new Element(source.Name, source.Place) { Settings = settings };
        Expand(source.Children, element, frame);
        return element;
    }

    private void Expand(List<Element> children, Element parent, Frame frame)
    {
        foreach (var child in children)
        {
            if (child.Name == "content")
            {
                if (frame.Use is null)
                    report(child.Place, "<content/> stands for the children of a <use>; this file is no part");
                else
                    Expand([.. frame.Use.Children.Where(inner => inner.Name != "add")], parent, frame.Outer!);
            }
            else if (Expand(child, frame) is { } element)
            {
                parent.Children.Add(element);
            }
        }
    }

    private Element? Use(Element use, List<Setting> given, Frame frame)
    {
        var part = given.Find(setting => setting.Name == "part")?.Value;
        if (part is null)
        {
            report(use.Place, "<use> needs the name of a part: part=\"...\"");
            return null;
        }
        if (open.Contains(part))
        {
            report(use.Place, $"the part {part} uses itself: {string.Join(" in ", open.Reverse().SkipWhile(name => name != part).Append(part).Reverse())}");
            return null;
        }
        if (read(part) is not { } source)
        {
            report(use.Place, $"there is no part {part}");
            return null;
        }
        if (!declared.TryGetValue(part, out var names))
            Declare(source, declared[part] = names = []);
        if (!names.Contains("<content/>") && use.Children.Find(child => child.Name != "add") is { } lost)
            report(lost.Place, $"the part {part} has no place for content");

        open.Push(part);
        var parameters = given.Where(setting => names.Contains(setting.Name)).ToDictionary(setting => setting.Name);
        var root = Expand(source, new Frame(++scopes, parameters, use, frame));
        open.Pop();
        if (root is null)
            return null;

        foreach (var setting in given)
            if (setting.Name != "part" && !names.Contains(setting.Name))
                Pass(setting, root);
        foreach (var add in use.Children)
            if (add.Name == "add" && Expand(add, frame) is { } component)
                root.Children.Add(component);
        return root;
    }

    /// <summary>What a part does not ask for goes to its root element.</summary>
    private void Pass(Setting setting, Element root)
    {
        var own = root.Settings.FindIndex(candidate => candidate.Name == setting.Name);
        if (own < 0 || setting.Name == "id") // an id counts where it was written, so both files keep theirs
            root.Settings.Add(setting);
        else if (setting.Name == "slot")
            root.Settings[own] = setting with { Value = $"{root.Settings[own].Value} {setting.Value}" };
        else if (setting.Name == "class")
            report(setting.Place, $"the root of the part has the class {root.Settings[own].Value}; add yours with <add class=\"{setting.Value}\"/>");
        else
            root.Settings[own] = setting;
    }

    private static Setting? Resolve(Setting setting, Frame frame)
    {
        if (!IsParameter(setting.Value) || frame.Use is null)
            return setting with { Scope = frame.Scope };
        return frame.Parameters.TryGetValue(setting.Value[1..], out var given) ? given with { Name = setting.Name } : null;
    }

    private static void Declare(Element element, HashSet<string> names)
    {
        if (element.Name == "content")
            names.Add("<content/>");
        foreach (var setting in element.Settings)
            if (IsParameter(setting.Value))
                names.Add(setting.Value[1..]);
        foreach (var child in element.Children)
            Declare(child, names);
    }

    private static bool IsParameter(string value) =>
        value.Length > 1 && value[0] == '$' && char.IsAsciiLetter(value[1]) && value.AsSpan(2).ContainsAnyExcept(Letters) == false;

    private static readonly System.Buffers.SearchValues<char> Letters =
        System.Buffers.SearchValues.Create("abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_");

    /// <summary>One use of a part: the scope of its ids, what it was given, and where its content stands.</summary>
    private sealed record Frame(int Scope, Dictionary<string, Setting> Parameters, Element? Use, Frame? Outer);
}
