namespace Quorvex;

/// <summary>
/// Makes the nodes, components and data objects of a file. First everything is made, then filled, so that settings can
/// refer to any part. Mistakes are reported and left out; the rest stands.
/// </summary>
internal sealed class TemplateBuilder(TemplateClasses classes, TemplateValues values, MistakeReport report)
{
    /// <summary>The root of a tree, outside any scene and without any hook called.</summary>
    /// <param name="made">Gets the root before it is filled: what it refers to may refer back.</param>
    public Node Node(Element root, Action<Node>? made = null)
    {
        var tree = Make(root, null, []);
        made?.Invoke(tree.Node);
        new TemplateFiller(classes, values, report).Fill(tree);
        if (!tree.Node.Active)
            report(root.Find("active")!.Place, "the root of a file cannot be switched off");
        RequiredFields.Check(tree, report);
        return tree.Node;
    }

    /// <summary>A clip that players of several files use.</summary>
    public AnimationClip? Clip(Element root) => new TemplateFiller(classes, values, report).Clip(root);

    /// <summary>A data object, null when its class is unknown.</summary>
    /// <param name="root">The file's root element.</param>
    /// <param name="assets">The data assets in it, for the caller to tell that they are loaded.</param>
    /// <param name="made">Gets the object before it is filled: what it refers to may refer back.</param>
    public object? Data(Element root, out IReadOnlyList<DataAsset> assets, Action<object>? made = null)
    {
        var filler = new TemplateFiller(classes, values, report);
        assets = filler.DataAssets;
        try
        {
            if (root.Find("class") is null)
                throw new TemplateMistake("<data> needs a class");
            var data = filler.Make(typeof(object), root);
            made?.Invoke(data);
            filler.Fill(data, root, null);
            RequiredFields.Check(data, data.GetType().Name, root.Place, report);
            return data;
        }
        catch (TemplateMistake mistake)
        {
            report(root.Place, mistake.Message);
            return null;
        }
    }

    private MadeNode Make(Element source, MadeNode? outer, Dictionary<(int, string), Target> ids)
    {
        if (!BuiltInElements.Contains(source.Name))
            report(source.Place, $"there is no element <{source.Name}>{Likeness.Hint(source.Name, BuiltInElements.Names)}");
        else if (BuiltInElements.IsMissing(source.Name))
            report(source.Place, $"the engine cannot show <{source.Name}> yet");
        var node = BuiltInElements.StandsInWorld(source.Name, outer?.Node) ? new Node() : new UiNode();
        // Clips look for nodes by name while the settings are still being read.
        node.Name = source.Find("name")?.Value ?? source.Find("class")?.Value ?? source.Name;
        node.BeTemplate();
        var made = new MadeNode(source, node, outer, ids);
        foreach (var builtIn in BuiltInElements.Classes(source.Name))
            Add(made, builtIn, source);
        AddClass(made, source);
        foreach (var setting in source.Settings)
            if (classes.Aliases.TryGetValue(setting.Name, out var alias))
                Add(made, alias.Component, source);
        Register(source, new Target(made));
        foreach (var child in source.Children)
            MakeChild(made, child);
        return made;
    }

    private void MakeChild(MadeNode made, Element child)
    {
        if (child.Name == "add")
        {
            if (AddClass(made, child) is { } component)
                Register(child, new Target(made, component));
        }
        else if (child.Name == "template")
        {
            if (child.Children.Count == 1)
                made.Templates.Add((child, Make(child.Children[0], null, [])));
            else
                report(child.Place, "<template> holds exactly one element");
        }
        else
        {
            var inner = Make(child, made, made.Ids);
            made.Children.Add(inner);
            inner.Node.SetParent(made.Node, false);
        }
    }

    /// <summary>The component that an element names, null where it names none that can stand there.</summary>
    private Component? AddClass(MadeNode made, Element element)
    {
        if (element.Find("class") is not { } name)
        {
            if (element.Name == "add")
                report(element.Place, "<add> needs a class");
            return null;
        }
        var type = classes.Find(name.Value);
        if (type is { IsAbstract: false } && type.IsAssignableTo(typeof(Component)))
            return Add(made, type, element);
        report(name.Place, type is null ? $"there is no class {name.Value}" : $"{name.Value} is no component that can stand on a node");
        return null;
    }

    private static Component Add(MadeNode made, Type type, Element element)
    {
        var component = made.Node.AddToTemplate(type);
        made.Components.Add((component, element));
        return component;
    }

    private void Register(Element element, Target target)
    {
        foreach (var id in element.Settings)
            if (id.Name == "id" && !target.Made.Ids.TryAdd((id.Scope, id.Value), target))
                report(id.Place, $"the id {id.Value} stands here a second time");
    }
}
