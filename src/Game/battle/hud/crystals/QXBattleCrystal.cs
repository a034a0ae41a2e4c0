namespace Quorvex.Game;

/// <summary>One crystal of the bar.</summary>
public sealed class QXBattleCrystal : Component
{
    public enum State { Empty, Progressive, Full, Use }

    [Slot] private Image m_Gem;

    /// <summary>Lights up while the dragged card costs this crystal.</summary>
    [Slot] private Node m_UseMark;

    /// <summary>Plays when the crystal is complete.</summary>
    [Slot] private ClipPlayer m_Completion;

    private State m_State;

    /// <summary>How much of it is there: 0 and less is none, 1 and more the whole.</summary>
    public float Ratio
    {
        set
        {
            m_Gem.Fill = Math.Clamp(value, 0, 1);
            m_Gem.Color = value < 1 ? Growing : Color.White;
            Enter(value <= 0 ? State.Empty : value < 1 ? State.Progressive : State.Full);
        }
    }

    private static Color Growing { get; } = new(0.62f, 0.72f, 0.8f, 0.85f);

    /// <summary>Marks it as one that the dragged card costs.</summary>
    public void Use() => Enter(State.Use);

    private void Enter(State state)
    {
        if (m_State == state)
            return;
        if (state == State.Full && m_State == State.Progressive)
            m_Completion.Play();
        m_State = state;
        m_UseMark.Active = state == State.Use;
    }
}
