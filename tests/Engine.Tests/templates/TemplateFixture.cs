/*
 * Turns XML texts into nodes, data objects or clips for the template tests and holds the classes
 * those texts name. Read parses a text, expands its parts and sends the result through the packed
 * form; a fresh Builder then makes the object. Mistakes from these stages land in one list, and
 * Parts and Assets must be filled before a text that names them is built.
 */
using System.Numerics;
using System.Text;
using Engine.Tests.Templates;
using Quorvex;

[assembly: TemplateClasses("Engine.Tests.Templates")]
[assembly: TemplateAlias("textid", typeof(TextById), "m_ID")]

namespace Engine.Tests.Templates;

/// <summary>Builds templates from texts; lines of a part are counted in its own file.</summary>
internal sealed class TemplateFixture
{
    public List<string> Mistakes { get; } = [];
    public Dictionary<string, string> Parts { get; } = [];
    public Dictionary<string, object> Assets { get; } = [];

    public Node? Build(string xml) => Read(xml) is { } root ? Builder().Node(root) : null;

    public object? Data(string xml) => Read(xml) is { } root ? Builder().Data(root, out _) : null;

    public AnimationClip? Clip(string xml) => Read(xml) is { } root ? Builder().Clip(root) : null;

    private TemplateBuilder Builder()
    {
        var classes = new TemplateClasses();
        classes.Add(typeof(TemplateFixture).Assembly);
        // An asset is looked up by bundle and name alone; one that is not in the table comes back
        // as null, which the builder reports as missing.
        return new(classes, new((bundle, name, _) => Assets.GetValueOrDefault($"{bundle}:{name}")), Report);
    }

    /// <summary>Through the packed form, as in the game.</summary>
    private Element? Read(string xml)
    {
        // A part is parsed under its own name, so a mistake in part B reads B(3) while one in the
        // main text reads T(3).
        var expander = new PartExpander(name => Parts.TryGetValue(name, out var part) ? Parse(part, name) : null, Report);
        return Parse(xml, "T") is { } source && expander.Expand(source) is { } root ? ElementFile.Read(ElementFile.Write(root)) : null;
    }

    private Element? Parse(string xml, string file) => ElementXml.Read(new MemoryStream(Encoding.UTF8.GetBytes(xml)), file, Report);

    private void Report(SourceLine place, string text) => Mistakes.Add($"{place}: {text}");
}

public enum Kind { None, FirstDo }

public class WindowBase : Component
{
    public List<string> Calls { get; } = [];
    /// <summary>
    /// Private and in the base class, yet a slot inside a Window has to reach it.
    /// </summary>
    [Slot(Optional = true)] private UiNode? m_Root;
    public UiNode? Root => m_Root;
    private void Close() => Calls.Add("Close");
}

public sealed class Window : WindowBase
{
    [Slot] internal bool Flag;
    [Slot] internal int Number = 7;
    [Slot] internal float Part;
    [Slot] internal string Text;
    [Slot] internal Kind Kind;
    [Slot] internal Color Colour;
    [Slot] internal Vector3 Place;
    [Slot] internal int[] Numbers;
    [Slot] internal List<Vector2> Points;
    [Slot(Optional = true)] internal Node? Other;
    [Slot(Optional = true)] internal Plain? Mark;
    [Slot(Optional = true)] internal Card? Effect;
    [Slot] internal Tab[] m_Tabs;
    [Slot] internal List<Plain> m_Coins;
    [Slot(Optional = true)] internal Card? m_CardPrefab;
    /// <summary>
    /// Has no Slot, so naming it in a text is a mistake.
    /// </summary>
    public int Unseen;
    public Signal OnDone { get; } = new();
    private void Show(string page) => Calls.Add($"page {page}");
    private void Show(int number) => Calls.Add($"number {number}");
    private void Done() => Calls.Add("Done");
}

public sealed class Plain : Component;

public sealed class TextById : Component
{
    [Slot] internal int m_ID;
}

public sealed class Card : Component
{
    /// <summary>
    /// Not optional: a Card whose icon nothing fills is reported.
    /// </summary>
    [Slot] public Plain m_Icon;
    public Signal Picked { get; } = new();
}

public sealed class Tab
{
    /// <summary>
    /// Tab is no component; its fields are filled without a Slot mark.
    /// </summary>
    public Plain? m_Toggle;
    public Node? m_Content;
    public string Title = "";
}

public sealed class Schedule
{
    public string Key = "";
    public int[] Steps = [];
    public List<Step> Items = [];
    public Tab Tab = new();
}

public class Step
{
    public int Time;
}

public sealed class Jump : Step
{
    public float Height;
}
