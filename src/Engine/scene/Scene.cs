using System.Collections;

namespace Quorvex;

/// <summary>A set of top nodes that are unloaded together.</summary>
public sealed class Scene
{
    private bool isLeaving;

    private Scene(string name) => Name = name;

    public string Name { get; }
    public bool IsUnloaded { get; private set; }

    /// <summary>Where nodes without parent go; null while no engine runs.</summary>
    public static Scene? Active
    {
        get => Engine.Current?.ActiveScene ?? Permanent;
        set
        {
            if (Engine.Current is { } engine)
                engine.ActiveScene = value is { IsUnloaded: true } ? null : value;
        }
    }

    /// <summary>A new, empty scene. It does not become the active one by itself.</summary>
    public static Scene Create(string name)
    {
        var scene = new Scene(name);
        Engine.Current?.Scenes.Add(scene);
        return scene;
    }

    /// <summary>The first active node whose own and parents' names end in "A/B/C".</summary>
    public static Node? Find(string path) => Engine.Current is { } engine ? Find(engine.Scenes, path) : null;

    internal static Node? Find(List<Scene> scenes, string path)
    {
        var names = path.Split('/');
        foreach (var scene in scenes)
            foreach (var root in scene.Roots)
                if (Find(root, names) is { } found)
                    return found;
        return null;
    }

    /// <summary>Destroys everything in it at the end of the frame; a task can wait for that.</summary>
    public IEnumerator Unload()
    {
        if (!isLeaving)
        {
            isLeaving = true;
            Engine.Current?.Leave(this);
        }
        return new Leaving(this);
    }

    /// <summary>Holds what lives as long as the program.</summary>
    internal static Scene? Permanent => Engine.Current?.Scenes is [var first, ..] ? first : null;

    internal List<Node> Roots { get; } = [];

    internal void Clear()
    {
        // First, so that what hooks put here meanwhile stays off; else it could call for more without end.
        IsUnloaded = true;
        while (Roots.Count > 0)
            Roots[^1].Destroy();
        if (Engine.Current is not { } engine)
            return;
        engine.Scenes.Remove(this);
        if (engine.ActiveScene == this)
            engine.ActiveScene = null;
    }

    private static Node? Find(Node node, string[] names)
    {
        if (!node.IsActive)
            return null;
        if (Matches(node, names))
            return node;
        foreach (var child in node.Children)
            if (Find(child, names) is { } found)
                return found;
        return null;
    }

    private static bool Matches(Node? node, string[] names)
    {
        for (var i = names.Length - 1; i >= 0; i--, node = node.Parent)
            if (node?.Name != names[i])
                return false;
        return true;
    }

    private sealed class Leaving(Scene scene) : IEnumerator
    {
        public object? Current => null;
        public bool MoveNext() => !scene.IsUnloaded;
        public void Reset() { }
    }
}
