namespace Quorvex.Game;

/// <summary>Stands on what fills several lanes of a wide window. As long as it is seen, the head above is as wide.</summary>
public sealed class UIWideContent : Component
{
    [Slot] private Lanes m_Head;
    [Slot] private int m_Lanes = 2;

    protected override void OnActivated() => m_Head.Most = m_Lanes;

    protected override void OnDeactivated() => m_Head.Most = 1;
}
