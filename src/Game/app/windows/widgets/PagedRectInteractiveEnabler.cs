namespace Quorvex.Game;

/// <summary>Lets pages be swiped as long as this is active.</summary>
public sealed class PagedRectInteractiveEnabler : Component
{
    [Slot] private Pager m_PagedRect;

    protected override void OnActivated() => m_PagedRect.Interactive = true;

    protected override void OnDeactivated() => m_PagedRect.Interactive = false;
}
