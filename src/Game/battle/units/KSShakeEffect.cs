namespace Quorvex.Game;

/// <summary>Shakes its node at random for a while.</summary>
public sealed class KSShakeEffect : Component
{
    [Slot] private float m_Intensity = 1, m_Time = 1;
    [Slot] private bool m_IsPlayOnAwake;

    private Vector3 m_SourcePos;
    private double m_Timer;
    private Action? m_Callback;

    /// <summary>Ignored while one is going on.</summary>
    /// <param name="intensity">The greatest distance on each axis.</param>
    /// <param name="time">In seconds.</param>
    /// <param name="callback">Called when this shake and any later one is over.</param>
    public void Shake(float intensity, float time, Action? callback = null)
    {
        if (Enabled) return;
        (m_SourcePos, m_Intensity, m_Time, m_Timer) = (Node.LocalPosition, intensity, time, Clock.Now);
        m_Callback += callback;
        Enabled = true;
    }

    /// <summary>As the template says.</summary>
    public void Shake() => Shake(m_Intensity, m_Time);

    protected override void OnStart()
    {
        Enabled = false;
        if (m_IsPlayOnAwake) Shake();
    }

    protected override void OnFrame()
    {
        if (Clock.Now - m_Timer < m_Time)
        {
            Node.LocalPosition = m_SourcePos + new Vector3(Any(), Any(), Any());
            return;
        }
        Node.LocalPosition = m_SourcePos;
        Enabled = false;
        m_Callback?.Invoke();
    }

    protected override void OnDestroyed() => m_Callback = null;

    private float Any() => Rnd.Range(-m_Intensity, m_Intensity);
}
