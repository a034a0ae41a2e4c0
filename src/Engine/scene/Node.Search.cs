namespace Quorvex;

/// <summary>Finding nodes and components. T may be an interface.</summary>
public partial class Node
{
    /// <summary>The direct child of exactly this name.</summary>
    public Node? Child(string name)
    {
        foreach (var child in children)
            if (child.Name == name)
                return child;
        return null;
    }

    /// <summary>The node itself, then each child's subtree in order.</summary>
    public IEnumerable<Node> Walk()
    {
        yield return this;
        for (var i = 0; i < children.Count; i++)
            foreach (var node in children[i].Walk())
                yield return node;
    }

    /// <summary>The first of this name in the order of <see cref="Walk"/>, this node included.</summary>
    /// <param name="isPart">Whether longer names that hold it count too.</param>
    public Node? GetBelow(string name, bool isPart = false) => GetAllBelow(name, isPart).FirstOrDefault();

    public IEnumerable<Node> GetAllBelow(string name, bool isPart = false) => Walk().Where(node => node.IsCalled(name, isPart));

    /// <summary>The nearest of this name, this node first.</summary>
    public Node? GetAbove(string name, bool isPart = false)
    {
        var node = this;
        while (node is not null && !node.IsCalled(name, isPart))
            node = node.Parent;
        return node;
    }

    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found)
                return found;
        return null;
    }

    public List<T> GetAll<T>() where T : class
    {
        var found = new List<T>();
        foreach (var component in components)
            if (component is T match)
                found.Add(match);
        return found;
    }

    /// <summary>The first in the order of <see cref="Walk"/>, this node included.</summary>
    /// <param name="inactive">Whether what is switched off below counts too.</param>
    public T? GetBelow<T>(bool inactive = false) where T : class
    {
        if (Get<T>() is { } own)
            return own;
        foreach (var child in children)
            if ((inactive || child.active) && child.GetBelow<T>(inactive) is { } found)
                return found;
        return null;
    }

    public List<T> GetAllBelow<T>(bool inactive = false) where T : class
    {
        var found = new List<T>();
        Collect(found, inactive);
        return found;
    }

    /// <summary>The nearest, this node first.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var node = this; node is not null; node = node.Parent)
            if (node.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>Calls the operation of this name on the node's components; none need have it.</summary>
    public void Send(string operation, object? argument = null) => Messages.Send(this, operation, argument);

    private bool IsCalled(string name, bool isPart) => isPart ? Name.Contains(name, StringComparison.Ordinal) : Name == name;

    private void Collect<T>(List<T> found, bool inactive) where T : class
    {
        foreach (var component in components)
            if (component is T match)
                found.Add(match);
        foreach (var child in children)
            if (inactive || child.active)
                child.Collect(found, inactive);
    }
}
