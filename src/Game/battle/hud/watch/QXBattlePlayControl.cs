using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Pause, speed, view and leave, for battles that are watched. It fades in when touched, and out again.</summary>
public sealed class QXBattlePlayControl : Component, IPointerDown
{
    public enum Speed { Half, Single, Double, Fourth, Max }

    private const double Hold = 1, FadeTime = 0.1;

    [Slot] private Button m_PauseButton;
    [Slot] private Sprite m_PauseSprite, m_PlaySprite;
    [Slot] private Button m_SpeedButton;
    [Slot] private Label m_SpeedText;
    [Slot] private Button m_LeaveButton, m_ViewButton;
    [Slot] private Group m_Group;

    private Speed m_Speed;
    private bool m_Pause;
    private double m_OpenTime;
    private TaskHandle? opening;

    public bool EnableSpeedControl { set => m_PauseButton.Interactable = m_SpeedButton.Interactable = value; }
    public bool EnableView { set => m_ViewButton.Interactable = value; }

    public void SetSpeed(Speed spd)
    {
        m_Speed = spd is Speed.Single or Speed.Double or Speed.Fourth ? spd : Speed.Half;
        var scale = m_Speed switch { Speed.Single => 1, Speed.Double => 2, Speed.Fourth => 4, _ => 0.5 };
        m_SpeedText.Text = m_Speed == Speed.Half ? "½×" : $"{scale}×";
        if (!m_Pause)
            Clock.Scale = scale;
    }

    public void SetPause(bool isPause)
    {
        m_Pause = isPause;
        m_PauseButton.Sprite = isPause ? m_PlaySprite : m_PauseSprite;
        if (isPause)
            Clock.Scale = 0;
        else
            SetSpeed(m_Speed);
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        opening?.Stop();
        opening = StartTask(Open());
    }

    protected override void OnCreate()
    {
        m_PauseButton.Click.Add(() => SetPause(!m_Pause));
        m_SpeedButton.Click.Add(() => SetSpeed(m_Speed + 1));
        m_ViewButton.Click.Add(() => QXBattle.Instance?.NextView());
        foreach (var button in new[] { m_PauseButton, m_SpeedButton, m_ViewButton })
            button.Click.Add(() => m_OpenTime = Clock.Real);
        m_LeaveButton.Click.Add(Leave);
        // The battle begins at its own pace; a trial may have chosen another.
        (m_Speed, m_SpeedText.Text, m_PauseButton.Sprite) = (Speed.Single, "1×", m_PauseSprite);
        m_Group.Interactable = m_Group.Blocks = false;
        m_Group.Alpha = 0;
    }

    /// <summary>A live match that the user plays is not left this way.</summary>
    private static void Leave()
    {
        if (!QXBattleData.Instance.IsMatch)
            QXBattle.Instance?.NotifyQuit();
    }

    // All of this counts in real time: it must also work while the replay stands still.
    private IEnumerator Open()
    {
        m_Group.Interactable = m_Group.Blocks = true; // what is seen can be pressed
        yield return AlphaTo(1);
        m_OpenTime = Clock.Real;
        while (Clock.Real - m_OpenTime < Hold)
            yield return null;
        m_Group.Interactable = m_Group.Blocks = false;
        yield return AlphaTo(0);
    }

    private IEnumerator AlphaTo(float target)
    {
        for (float speed = 0; MathF.Abs(m_Group.Alpha - target) > 0.01f;)
        {
            m_Group.Alpha = Motion.SmoothDamp(m_Group.Alpha, target, ref speed, FadeTime, Clock.RealDelta);
            yield return null;
        }
        m_Group.Alpha = target;
    }
}
