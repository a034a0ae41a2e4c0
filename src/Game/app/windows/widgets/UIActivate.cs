namespace Quorvex.Game;

/// <summary>Switches one list of nodes on and another off.</summary>
public sealed class UIActivate : Component
{
    [Slot] public List<Node> activate = [], deactivate = [];

    /// <summary>The other way round.</summary>
    [Slot] public bool invert;

    public static void Set(Node? go, bool state) => go.Live()?.Active = state;

    public void Execute()
    {
        if (!Enabled)
            return;
        foreach (var node in activate)
            Set(node, !invert);
        foreach (var node in deactivate)
            Set(node, invert);
    }

    public void OnClick() => Execute();
}
