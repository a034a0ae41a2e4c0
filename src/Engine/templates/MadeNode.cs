namespace Quorvex;

/// <summary>A node made from an element, while its template is being built.</summary>
/// <param name="Outer">The node around it; null for roots, also those of inert templates, which reach nothing outside.</param>
/// <param name="Ids">What the ids of the same tree name, by scope.</param>
internal sealed record MadeNode(Element Source, Node Node, MadeNode? Outer, Dictionary<(int Scope, string Id), Target> Ids)
{
    /// <summary>In their order on the node, each with the element that has its settings.</summary>
    public List<(Component Component, Element Source)> Components { get; } = [];

    /// <summary>The roots of the inert templates in this element, each with the element that names its slot.</summary>
    public List<(Element Source, MadeNode Root)> Templates { get; } = [];

    public List<MadeNode> Children { get; } = [];
}

/// <summary>What a slot or an id means: a node, or one of its components in particular.</summary>
internal readonly record struct Target(MadeNode Made, Component? Component = null)
{
    /// <summary>The node itself or a component on it, as the type wants.</summary>
    public object As(Type type)
    {
        if (type.IsInstanceOfType(Component))
            return Component!;
        if (type.IsInstanceOfType(Made.Node))
            return Made.Node;
        foreach (var (component, _) in Made.Components)
            if (type.IsInstanceOfType(component))
                return component;
        throw new TemplateMistake($"the element <{Made.Source.Name}> is no {type.Name} and has none");
    }
}
