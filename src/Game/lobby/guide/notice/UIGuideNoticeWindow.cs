namespace Quorvex.Game;

/// <summary>Shows a notice. The player may put one that comes by the calendar off until tomorrow.</summary>
public sealed class UIGuideNoticeWindow : UIAnimatedWindow, IPointerDown
{
    [Slot] private UiNode m_ContentFrame;
    [Slot] private Node m_NotShownTodayObject;
    [Slot] private Toggle m_NotShownTodayToggle;

    private UIGuideNoticeContent? m_Content;
    private bool m_EnableNotShownToday;

    /// <summary>What the task of this notice has stored, and when it comes; none for a notice without dates.</summary>
    private (string Key, DateTimeRange Range)? m_Notice;

    public void Show(UIGuideNoticeContent asset, bool enableNotShownToday)
    {
        m_Content.Live()?.Node.Destroy();
        m_Notice = UIGuideMachine.currentScheduler is GuideSchedulerDate { Owner: GuideTaskSchedule task, dateRange: var range } ? (task.PrefsKey, range) : null;
        m_NotShownTodayObject.Active = m_EnableNotShownToday = enableNotShownToday;
        m_Content = asset.Instantiate(m_ContentFrame);
        m_Content.CloseButton?.Click.Add(Close);
        Show();
    }

    public override void OnEnterBackground()
    {
        m_Content.Live()?.OnHide();
        if (m_EnableNotShownToday && m_NotShownTodayToggle.IsOn && m_Notice is { } notice)
            GuideTaskSchedule.OverwriteOpen(notice.Key, notice.Range.PreventToday());
        base.OnEnterBackground();
    }

    /// <summary>Without a button a tap anywhere closes it.</summary>
    public void OnPointerDown(PointerEvent pointer)
    {
        if (m_CloseButton is null && m_Content?.CloseButton is null)
            Close();
    }

    protected override IEnumerator OnFade(bool isOpen)
    {
        yield return base.OnFade(isOpen);
        if (isOpen)
            m_Content?.OnShowComplete(this);
    }
}
