namespace Quorvex;

/// <summary>Fills the fields of components and data objects from settings, slots and child elements.</summary>
internal sealed class TemplateFiller
{
    private readonly TemplateClasses classes;
    private readonly TemplateValues values;
    private readonly MistakeReport report;
    private readonly HandlerBinder handlers;
    private readonly AnimationReader animations;

    public TemplateFiller(TemplateClasses classes, TemplateValues values, MistakeReport report)
    {
        (this.classes, this.values, this.report) = (classes, values, report);
        handlers = new(values);
        animations = new(classes, values, handlers, report);
    }

    /// <summary>Data objects that want to know when they are loaded, in the order in which they were made.</summary>
    public List<DataAsset> DataAssets { get; } = [];

    public void Fill(MadeNode made)
    {
        Try(made.Source.Find("at")?.Place ?? made.Source.Place, () => NodeSettings.Place(made));
        foreach (var setting in made.Source.Settings)
            Try(setting.Place, () => Apply(made, setting));
        foreach (var (component, source) in made.Components)
            if (source != made.Source)
                Fill(component, source, made);
        foreach (var (source, root) in made.Templates)
            Slots(source, made, new Target(root));
        foreach (var child in made.Children)
            Fill(child);
        foreach (var (_, root) in made.Templates)
            Fill(root);
    }

    /// <summary>Fills an object from an element of its own.</summary>
    public void Fill(object target, Element source, MadeNode? at)
    {
        foreach (var setting in source.Settings)
        {
            if (setting.Name is "slot" && at is not null)
                Slots(source, at, new Target(at, (Component)target));
            else if (setting.Name is not ("class" or "id"))
                Try(setting.Place, () => Set(target, setting.Name, setting, at));
        }
        foreach (var child in source.Children)
            Try(child.Place, () =>
            {
                if (at is null || !animations.Read(target, child, at))
                    Content(target, child, at);
            });
        if (target is Animator)
            animations.Check(source);
    }

    /// <summary>A clip from a file of its own.</summary>
    public AnimationClip? Clip(Element root)
    {
        AnimationClip? clip = null;
        Try(root.Place, () => clip = animations.Clip(root, null));
        return clip;
    }

    /// <summary>An object of the class that the element names, else of the wanted type.</summary>
    public object Make(Type type, Element source)
    {
        if (source.Find("class") is { } name)
            type = classes.Find(name.Value) is { } found && type.IsAssignableFrom(found) ? found
                : throw new TemplateMistake($"there is no class {name.Value}{(type == typeof(object) ? "" : $" that is a {type.Name}")}");
        var made = FieldPath.Create(type);
        if (made is DataAsset asset)
            DataAssets.Add(asset);
        return made;
    }

    private void Apply(MadeNode made, Setting setting)
    {
        if (setting.Name is "class" or "id" or "sample")
            return;
        if (setting.Name == "slot")
        {
            Slots(made.Source, made, new Target(made));
            return;
        }
        if (NodeSettings.Apply(made, setting))
            return;
        if (classes.Aliases.TryGetValue(setting.Name, out var alias))
        {
            Set(made.Components.Find(pair => alias.Component.IsInstanceOfType(pair.Component)).Component, alias.FieldName, setting, made);
            return;
        }
        foreach (var (component, source) in made.Components)
            if (source == made.Source && Member.Find(component.GetType(), FieldPath.First(setting.Name)) is not null)
            {
                Set(component, setting.Name, setting, made);
                return;
            }
        var own = made.Components.Where(pair => pair.Source == made.Source).Select(pair => pair.Component.GetType()).ToArray();
        throw new TemplateMistake($"<{made.Source.Name}>{string.Concat(own.Select(type => $" with {type.Name}"))} has no setting {setting.Name}" +
            Likeness.Hint(setting.Name, own.SelectMany(Member.Of).Select(member => member.Name)));
    }

    private void Set(object target, string name, Setting setting, MadeNode? at)
    {
        if (name == "look" && Assets.Theme.Looks is { Count: > 0 } looks && ReferenceEquals(Assets.Theme.Look(setting.Value), Look.Plain))
            throw new TemplateMistake($"the theme has no look {setting.Value}{Likeness.Hint(setting.Value, looks.Keys)}");
        var member = Find(target, FieldPath.First(name));
        if (Member.IsSignal(member.Type))
            handlers.Bind(member.Get(target) ?? throw new TemplateMistake($"the signal {name} is not there yet"), setting, at!);
        else
            FieldPath.Put(target, name, type => values.Read(type, setting.Value, setting.Scope, at));
    }

    /// <summary>A child element with the name of a field: a list with items, or a record.</summary>
    private void Content(object target, Element source, MadeNode? at)
    {
        var member = Find(target, source.Name);
        if (FieldPath.ItemType(member.Type) is { } item)
        {
            var list = FieldPath.EmptyList(member.Type);
            foreach (var entry in source.Children)
                Try(entry.Place, () => list = FieldPath.Append(member.Type, list, Item(item, entry, at)));
            member.Set(target, list);
            return;
        }
        var content = source.Find("class") is null && member.Get(target) is { } present ? present : Make(member.Type, source);
        Fill(content, source, at);
        member.Set(target, content);
    }

    private object Item(Type type, Element source, MadeNode? at)
    {
        if (source.Name != "item")
            throw new TemplateMistake($"a list holds <item>, not <{source.Name}>");
        if (source.Find("value") is { } value && (ValueText.Knows(type) || Member.IsReference(type)))
            return values.Read(type, value.Value, value.Scope, at);
        var item = Make(type, source);
        Fill(item, source, at);
        return item;
    }

    /// <summary>Puts a target into the fields that its slot names, each of the nearest component that has it.</summary>
    private void Slots(Element source, MadeNode from, Target target)
    {
        var setting = source.Find("slot");
        foreach (var path in setting?.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? [])
            Try(setting!.Place, () =>
            {
                var name = FieldPath.First(path);
                for (var made = from; made is not null; made = made.Outer)
                    foreach (var (component, _) in made.Components)
                        if (Member.Find(component.GetType(), name) is not null)
                        {
                            FieldPath.Put(component, path, target.As);
                            return;
                        }
                throw new TemplateMistake($"no component around this element has a field {name}");
            });
    }

    private static Member Find(object target, string name) =>
        Member.Find(target.GetType(), name) ?? throw new TemplateMistake($"{target.GetType().Name} has no field {name}" +
            Likeness.Hint(name, Member.Of(target.GetType()).Select(member => member.Name)));

    private void Try(SourceLine place, Action action)
    {
        try
        {
            action();
        }
        catch (TemplateMistake mistake)
        {
            report(place, mistake.Message);
        }
    }
}
