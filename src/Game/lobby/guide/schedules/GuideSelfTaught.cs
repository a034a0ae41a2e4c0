namespace Quorvex.Game;

/// <summary>Stands where a guide leads: who has found it alone needs no guide any more.</summary>
public sealed class GuideSelfTaught : Component
{
    /// <summary>That of the guide's <see cref="GuideTaskSchedule"/>.</summary>
    [Slot] private string m_Key = "";

    public void Learn() => GuideTaskSchedule.Close(m_Key);

    public void OnPageEnter() => Learn();
}
