namespace Quorvex.Game;

/// <summary>Shows banners over the field, one after the other or at once.</summary>
public sealed class QXBattleMessage : Component
{
    /// <summary>Each has its own banner, in this order.</summary>
    public enum Animations
    {
        Warning, DoubleCrystal, Timer, AmbushBottom, AmbushTop, SelectCard, CountDownL1, CountDownL2, CountDownL3, CountDownL4,
        ExtraTimer, CrystalEmpty, CrystalFull, Inoperative,
    }

    private readonly Queue<Event> m_Events = new(16);
    [Slot] private QXBattleAnimationMessage[] m_Animations = [];
    private TaskHandle? m_MessageRoutine;

    /// <summary>Lets the banner wait for those before it.</summary>
    public void ShowMessage(Animations icon, params string[] text)
    {
        m_Events.Enqueue(new(icon, text));
        if (m_MessageRoutine is not { IsRunning: true })
            m_MessageRoutine = StartTask(PlayAll());
    }

    /// <summary>Plays it now, from its start, whatever else plays.</summary>
    public void ShowMessageImmediate(Animations icon, params ReadOnlySpan<string> text)
    {
        var banner = m_Animations[(int)icon];
        banner.Play(text);
        banner.StopTasks();
        banner.StartTask(HideAtEnd(banner));
    }

    private static IEnumerator HideAtEnd(QXBattleAnimationMessage banner)
    {
        while (banner.IsPlaying)
            yield return null;
        banner.Node.Active = false;
    }

    private IEnumerator PlayAll()
    {
        while (m_Events.TryDequeue(out var next))
        {
            var banner = m_Animations[(int)next.Animation];
            banner.Play(next.Text);
            while (banner.IsPlaying)
                yield return null;
            banner.Node.Active = false;
        }
    }

    private readonly record struct Event(Animations Animation, string[] Text);
}
