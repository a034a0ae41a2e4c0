namespace Quorvex.Game;

/// <summary>The gallery itself. Its tabs and pages belong together by their order.</summary>
public sealed class UIGallery : Component
{
    [Slot] private Pager m_Pages;

    /// <summary>The page on the screen, from 0.</summary>
    public int Page => m_Pages.Current;
}
