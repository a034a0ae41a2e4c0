namespace Quorvex.Game;

/// <summary>Switches another node on and off with its own.</summary>
public sealed class GameObjectActivator : Component
{
    [Slot] private Node m_Target;

    protected override void OnActivated() => m_Target.Active = true;

    protected override void OnDeactivated() => m_Target.Active = false;
}
