namespace Quorvex.Game;

/// <summary>Waits for real time, counted from when it is made or reset, whatever the speed of the game.</summary>
public sealed class KSWaitForSecondsRealtime : IEnumerator
{
    private double m_RealtimeExpired, m_Duration;

    public KSWaitForSecondsRealtime(double seconds) => ResetWithSeconds(seconds);

    public bool keepWaiting => Clock.Real < m_RealtimeExpired;

    public object? Current => null;

    public bool MoveNext() => keepWaiting;

    /// <summary>The same wait again, from now.</summary>
    public void Reset() => m_RealtimeExpired = Clock.Real + m_Duration;

    public void ResetWithSeconds(double seconds)
    {
        m_Duration = seconds;
        Reset();
    }
}
