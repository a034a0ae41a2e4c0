namespace Quorvex;

/// <summary>A thing in a scene: a name, a place among others, and components that give it something to do.</summary>
public partial class Node : IDestroyable
{
    private static int lastId;
    private List<Node> children = [];
    private List<Component> components = [];
    private bool active = true, isCreated = true;
    private Scene? scene;

    public Node(string name = "") => Name = name;

    public string Name { get; set; }

    /// <summary>Never used again for another node.</summary>
    public int Id { get; private set; } = ++lastId;

    /// <summary>0 to 31, for cameras and rays.</summary>
    public int Layer { get; set; }

    public string Tag { get; set; } = "";

    public Node? Parent { get; private set; }
    public ListView<Node> Children => new(children);
    public ListView<Component> Components => new(components);
    public bool IsDestroyed { get; private set; }

    /// <summary>The node's own switch.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value || IsDestroyed)
                return;
            active = value;
            OnLayoutChanged();
            Activation.Refresh(this);
        }
    }

    /// <summary>Switched on with all its parents, in a scene.</summary>
    public bool IsActive { get; private set; }

    /// <summary>The scene it stands in, if any.</summary>
    public Scene? Scene => Parent is null ? scene : Parent.Scene;

    /// <summary>The place among its siblings.</summary>
    public int Index
    {
        get => Siblings?.IndexOf(this) ?? 0;
        set
        {
            if (IsDestroyed || Siblings is not { } siblings || siblings.IndexOf(this) is var now && now == value)
                return;
            siblings.RemoveAt(now);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Parent?.OnLayoutChanged();
        }
    }

    /// <summary>Moves it to a layer with all below it.</summary>
    public void SetLayer(int layer)
    {
        foreach (var node in Walk())
            node.Layer = layer;
    }

    /// <summary>Turns the switches of all below it, and its own as the last.</summary>
    public void SwitchAll(bool on)
    {
        foreach (var child in children.ToArray())
            child.SwitchAll(on);
        Active = on;
    }

    /// <summary>Makes this the last child of another node; null puts it at the top of the active scene.</summary>
    /// <param name="keepWorld">Whether it stays where it is seen, or keeps its local values.</param>
    public virtual void SetParent(Node? parent, bool keepWorld = false) => Move(parent, parent is null ? Scene.Active : null, keepWorld);

    /// <summary>Stands right before a sibling-to-be. Coming from another parent it stays where it is seen.</summary>
    public void PlaceBefore(Node other) => PlaceBeside(other, 0);

    /// <summary>Stands right after a sibling-to-be, in the same way.</summary>
    public void PlaceAfter(Node other) => PlaceBeside(other, 1);

    /// <summary>Adds a component; it is created at once where the node has been.</summary>
    public T Add<T>() where T : Component, new() => (T)AddCreated(new T());

    public Component Add(Type type) => AddCreated(New(type));

    /// <summary>Moves the top object that this node belongs to into the scene that is never unloaded.</summary>
    public void Keep()
    {
        var top = this;
        while (top.Parent is not null)
            top = top.Parent;
        top.Move(null, Scene.Permanent, false);
    }

    /// <summary>A new component on a node of its own that outlives all scenes.</summary>
    public static T Kept<T>(string name) where T : Component, new()
    {
        var component = new Node(name).Add<T>();
        component.Node.Keep();
        return component;
    }

    /// <summary>
    /// Takes effect at once: hidden, out of the tree and of all searches. <see cref="Component.OnDestroyed"/> follows at the
    /// end of the frame.
    /// </summary>
    public void Destroy()
    {
        if (IsDestroyed)
            return;
        Active = false;
        if (IsDestroyed)
            return;
        Detach();
        // A hook may have switched it on again.
        Activation.Refresh(this);
        MarkDestroyed();
    }

    /// <summary>Destroys it after some game time.</summary>
    public void DestroyAfter(double seconds) => DelayedCalls.Start(this, seconds, Destroy);

    public override string ToString() => Name;

    /// <summary>Something changed that rectangles around or below may have to heed.</summary>
    protected internal virtual void OnLayoutChanged() { }

    internal Scene? TopScene { get => scene; set => scene = value; }

    /// <summary>Adds a component of a template: it is created with the copy.</summary>
    internal Component AddToTemplate(Type type)
    {
        BeTemplate();
        return Attach(New(type));
    }

    /// <summary>No hook runs on it; its copies are created anew.</summary>
    internal void BeTemplate() => isCreated = false;

    internal void Remove(Component component)
    {
        if (component.IsDestroyed)
            return;
        component.Enabled = false;
        component.StopTasks();
        component.MarkDestroyed();
        components.Remove(component);
        Engine.Current?.Forget(component);
        OnLayoutChanged();
    }

    internal void Create()
    {
        if (isCreated)
            return;
        isCreated = true;
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            component.Create();
            // Hooks may take components away; what is created already is not created again.
            if (i >= components.Count || components[i] != component)
                i = -1;
        }
    }

    internal void RefreshComponents()
    {
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            component.FollowNode();
            if (i >= components.Count || components[i] != component)
                i = -1;
        }
    }

    internal bool TakeActive(bool now)
    {
        now &= active;
        if (now == IsActive)
            return false;
        IsActive = now;
        return true;
    }

    private List<Node>? Siblings => Parent is null ? scene?.Roots : Parent.children;

    private static Component New(Type type) => (Component)Activator.CreateInstance(type, nonPublic: true)!;

    private Component Attach(Component component)
    {
        component.Node = this;
        components.Add(component);
        OnLayoutChanged();
        return component;
    }

    private Component AddCreated(Component component)
    {
        if (IsDestroyed)
        {
            component.Node = this;
            component.MarkDestroyed();
            return component;
        }
        Attach(component);
        if (isCreated)
        {
            component.Create();
            component.FollowNode();
        }
        return component;
    }

    private void Move(Node? parent, Scene? top, bool keepWorld)
    {
        if (IsDestroyed || parent is { IsDestroyed: true } || (parent == Parent && top == scene))
            return;
        for (var outer = parent; outer is not null; outer = outer.Parent)
            if (outer == this)
                throw new InvalidOperationException($"{Name} cannot stand below itself");

        var world = keepWorld ? ToWorld : default;
        Detach();
        (Parent, scene) = (parent, top);
        Siblings?.Add(this);
        if (keepWorld)
            PlaceInWorld(world);
        OnLayoutChanged();
        parent?.OnLayoutChanged();
        Activation.Refresh(this);
    }

    private void PlaceBeside(Node other, int offset)
    {
        if (other == this)
            return;
        if (Parent is not null && other.Parent is not null && Parent != other.Parent)
            SetParent(other.Parent, keepWorld: true);
        else
            Move(other.Parent, other.scene, false);
        if (Siblings is not { } siblings || !siblings.Contains(other) || !siblings.Remove(this))
            return;
        siblings.Insert(siblings.IndexOf(other) + offset, this);
        Parent?.OnLayoutChanged();
    }

    private void Detach()
    {
        Siblings?.Remove(this);
        var old = Parent;
        (Parent, scene) = (null, null);
        old?.OnLayoutChanged();
    }

    private void MarkDestroyed()
    {
        IsDestroyed = true;
        foreach (var component in components)
        {
            component.MarkDestroyed();
            Engine.Current?.Forget(component);
        }
        foreach (var child in children)
            child.MarkDestroyed();
    }
}
