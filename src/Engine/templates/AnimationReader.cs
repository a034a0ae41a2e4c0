using System.Globalization;

namespace Quorvex;

/// <summary>Reads the clips of players, and the states and transitions of animators.</summary>
internal sealed class AnimationReader(TemplateClasses classes, TemplateValues values, HandlerBinder handlers, MistakeReport report)
{
    /// <summary>False when the element is none that the component reads in its own way.</summary>
    public bool Read(object target, Element source, MadeNode at)
    {
        switch (target, source.Name)
        {
            case (ClipPlayer player, "clip"):
                player.Clips = [.. player.Clips, Clip(source, at)];
                return true;
            case (Animator animator, "state"):
                animator.States = [.. animator.States, new(Clip(source, at), source.Find("next")?.Value, source.Find("time")?.Value)];
                return true;
            case (Animator animator, "go"):
                animator.Transitions = [.. animator.Transitions, Transition(source)];
                return true;
            default:
                return false;
        }
    }

    /// <param name="source">A clip, or a state that holds the same.</param>
    /// <param name="at">The node that plays it; null for a file of its own, whose nodes are not known.</param>
    public AnimationClip Clip(Element source, MadeNode? at)
    {
        var name = source.Find("name")?.Value ?? "";
        if (source.Find("use") is { } use)
            return ((AnimationClip)values.Read(typeof(AnimationClip), use.Value, use.Scope, at)).Named(name);

        var (tracks, events) = (new List<AnimationTrack>(), new List<ClipEvent>());
        var last = 0.0;
        foreach (var child in source.Children)
            try
            {
                if (child.Name == "track") tracks.Add(Track(child, at, ref last));
                else if (child.Name == "event") events.Add(Event(child, at, ref last));
                else throw new TemplateMistake($"<{source.Name}> holds <track> and <event>, not <{child.Name}>");
            }
            catch (TemplateMistake mistake)
            {
                report(child.Place, mistake.Message);
            }
        var wrap = Setting(source, "loop", false) ? ClipWrap.Loop : Setting(source, "wrap", ClipWrap.Once);
        return new(name, Setting(source, "length", last), wrap, tracks, events);
    }

    /// <summary>Reports states and parameters that an animator names but does not have.</summary>
    public void Check(Element animator)
    {
        var states = Names("state", "name");
        var conditions = Words("triggers", "flags", "ints");
        Know(animator, "start", states, "state");
        foreach (var child in animator.Children)
        {
            Know(child, child.Name == "go" ? "from" : "next", states, "state");
            Know(child, "to", states, "state");
            Know(child, "time", Words("floats"), "float");
            foreach (var condition in child.Find("if")?.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [])
                Know(child.Find("if")!, condition.TrimStart('!').Split('=')[0], conditions, "trigger, flag or whole number");
        }

        List<string> Names(string element, string setting) =>
            [.. animator.Children.Where(child => child.Name == element).Select(child => child.Find(setting)?.Value ?? "")];
        List<string> Words(params string[] settings) =>
            [.. settings.SelectMany(setting => animator.Find(setting)?.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [])];
    }

    private void Know(Element source, string setting, List<string> known, string kind)
    {
        if (source.Find(setting) is { } named)
            Know(named, named.Value, known, kind);
    }

    private void Know(Setting setting, string name, List<string> known, string kind)
    {
        if (!known.Contains(name))
            report(setting.Place, $"the animator has no {kind} {name}{Likeness.Hint(name, known)}");
    }

    private AnimationTrack Track(Element source, MadeNode? at, ref double last)
    {
        var path = source.Find("of")?.Value ?? "";
        var set = source.Find("set") ?? throw new TemplateMistake("<track> needs the property that it sets: set=\"...\"");
        var (property, part) = AnimationTrack.Split(set.Value);
        var type = PropertyType(property, at is null ? null : NodeAt(at.Node, path));
        var keys = new List<(double, object?)>();
        var given = source.Find("keys") ?? throw new TemplateMistake("<track> needs keys=\"time:value ...\"");
        foreach (var key in given.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (key.Split(':', 2) is not [var time, var value] || !double.TryParse(time, NumberStyles.Float, CultureInfo.InvariantCulture, out var moment))
                throw new TemplateMistake($"\"{key}\" is no key; write \"time:value\"");
            keys.Add((moment, values.Read(part < 0 ? type : typeof(float), value, set.Scope, at)));
            last = Math.Max(last, moment);
        }
        return keys.Count > 0 ? new(path, set.Value, keys) : throw new TemplateMistake("the track has no keys");
    }

    private Type PropertyType(string property, Node? node)
    {
        object target = node ?? new UiNode();
        var found = AnimatedProperty.Find(node ?? (Node)target, property, ref target);
        if (found is null && node is null && classes.Find(property.Split('.')[0]) is { } type)
            found = AnimatedProperty.Of(type, property);
        return found?.Type ?? throw new TemplateMistake(node is null ? $"there is no property {property}" : $"{node.Name} has no property {property}");
    }

    private static Node NodeAt(Node root, string path)
    {
        var node = root;
        foreach (var name in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
            node = node.Child(name) ?? throw new TemplateMistake($"{node.Name} has no child {name}");
        return node;
    }

    private ClipEvent Event(Element source, MadeNode? at, ref double last)
    {
        var time = Setting(source, "at", 0.0);
        var call = source.Find("call") ?? throw new TemplateMistake("<event> needs an operation: call=\"...\"");
        var (operation, argument) = handlers.Event(call, at);
        last = Math.Max(last, time);
        return new(time, operation, argument);
    }

    private static AnimatorTransition Transition(Element source)
    {
        var to = source.Find("to") ?? throw new TemplateMistake("<go> needs the state that it leads to: to=\"...\"");
        try
        {
            return new(source.Find("from")?.Value, to.Value, source.Find("if")?.Value ?? "", Setting(source, "blend", 0.0));
        }
        catch (FormatException)
        {
            throw new TemplateMistake($"\"{source.Find("if")!.Value}\" are no conditions; write \"Trigger Flag !Flag Number=2\"");
        }
    }

    private static T Setting<T>(Element source, string name, T @default) => source.Find(name) is not { } setting ? @default
        : ValueText.TryRead(typeof(T), setting.Value, out var value) ? (T)value!
        : throw new TemplateMistake($"\"{setting.Value}\" does not fit; {name} must be {ValueText.Describe(typeof(T))}");
}
