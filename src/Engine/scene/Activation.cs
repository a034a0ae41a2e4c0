namespace Quorvex;

/// <summary>Switches trees on and off: first all flags, then what has to be created, then the hooks, parents first.</summary>
internal static class Activation
{
    private static readonly Stack<List<Node>> Spare = new();

    /// <summary>Brings a tree in line with its switches and place. Hooks may do the same while this runs.</summary>
    public static void Refresh(Node top)
    {
        var now = top is { Active: true, IsDestroyed: false } && (top.Parent?.IsActive ?? top.TopScene is { IsUnloaded: false });
        if (now == top.IsActive)
            return;
        var changed = Spare.TryPop(out var spare) ? spare : [];
        Mark(top, now, changed);
        if (now)
            foreach (var node in changed)
                if (node.IsActive)
                    node.Create();
        foreach (var node in changed)
            node.RefreshComponents();
        if (!now)
            Engine.Current?.Tasks.StopInactive(top);
        changed.Clear();
        Spare.Push(changed);
    }

    /// <summary>Creates what is switched on in a tree that stands nowhere yet.</summary>
    public static void Create(Node node)
    {
        if (!node.Active)
            return;
        node.Create();
        for (var i = 0; i < node.Children.Count; i++)
        {
            var child = node.Children[i];
            Create(child);
            // Hooks may move children about; what is created already is not created again.
            if (i >= node.Children.Count || node.Children[i] != child)
                i = -1;
        }
    }

    private static void Mark(Node node, bool now, List<Node> changed)
    {
        if (!node.TakeActive(now))
            return;
        changed.Add(node);
        foreach (var child in node.Children)
            Mark(child, now, changed);
    }
}
