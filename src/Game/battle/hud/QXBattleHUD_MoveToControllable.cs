namespace Quorvex.Game;

/// <summary>Lets parts of a HUD fade in and out with the play control, where there is one.</summary>
public sealed class QXBattleHUD_MoveToControllable : Component
{
    [Slot(Optional = true)] private UiNode[] m_Controllables = [];

    protected override void OnStart()
    {
        if (QXBattle.Instance?.playControl is not { } control)
            return;
        foreach (var part in m_Controllables)
            part.SetParent(control.Node, keepWorld: true);
    }
}
