namespace Quorvex.Game;

/// <summary>Clicks when it is pressed, and again and again while it is held.</summary>
public sealed class UIRepeatButton : Component, IPointerDown, IPointerUp
{
    [Slot] private bool m_Interactable = true;
    [Slot] private float m_RepeatDelay = 0.5f, m_RepeatDuration = 0.1f;
    [Slot] private string m_PressedTrigger = "Pressed", m_NormalTrigger = "Normal", m_DisabledTrigger = "Disabled";

    private Animator? m_Animator;
    private PointerEvent? m_CurrentEvent;
    private double m_NextClickTime;

    public Signal onClick { get; } = new();

    public bool interactable
    {
        get => m_Interactable;
        set
        {
            if (m_Interactable == value)
                return;
            m_Interactable = value;
            m_Animator?.SetTrigger(value ? m_NormalTrigger : m_DisabledTrigger);
            if (!value)
                m_CurrentEvent = null;
        }
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (!m_Interactable || m_CurrentEvent is not null)
            return;
        m_CurrentEvent = pointer;
        m_NextClickTime = Clock.Real + m_RepeatDelay;
        m_Animator?.SetTrigger(m_PressedTrigger);
        onClick.Raise();
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        if (pointer != m_CurrentEvent)
            return;
        m_Animator?.SetTrigger(m_NormalTrigger);
        m_CurrentEvent = null;
    }

    protected override void OnCreate() => m_Animator = Node.Get<Animator>();

    // The release may go to another window.
    protected override void OnDeactivated() => m_CurrentEvent = null;

    protected override void OnFrame()
    {
        if (m_CurrentEvent is null || Clock.Real <= m_NextClickTime)
            return;
        m_NextClickTime = Clock.Real + m_RepeatDuration;
        onClick.Raise();
    }
}
