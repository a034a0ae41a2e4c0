namespace Quorvex.Game;

/// <summary>What a notice shows.</summary>
public class UIGuideNoticeContent : Component
{
    [Slot(Optional = true)] private Button? m_CloseButton;

    public Button? CloseButton => m_CloseButton;

    public virtual void OnShowComplete(UIGuideNoticeWindow window) { }

    public virtual void OnHide() { }
}
