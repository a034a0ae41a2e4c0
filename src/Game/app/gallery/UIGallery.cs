namespace Quorvex.Game;

/// <summary>The gallery's pages.</summary>
public sealed class UIGallery : Component
{
    [Slot] private Pager m_Pages;

    public Pager Pages => m_Pages;
}
