namespace Quorvex.Game;

/// <summary>
/// A piece of a step. This one says something and waits for a tap; others show, wait or have the player do something. What a
/// module locks, lifts or shows it takes back however it ends.
/// </summary>
public class TrainingModule : Component
{
    /// <summary>Seconds of battle after which nobody waits any longer for what does not come.</summary>
    private const double LongestWait = 10;

    /// <summary>The text of the speech bubble; 0 for none.</summary>
    [Slot] protected int m_StoryId;
    [Slot(Optional = true)] protected TrainingStoryBoard? m_StoryBoard;

    /// <summary>Seconds before it begins. A battle that stands holds them up.</summary>
    [Slot] protected float m_Delay;
    [Slot(Optional = true)] protected Sound? m_SoundBegin, m_SoundEnd;

    /// <summary>Finds what it is about. It stands beside the module.</summary>
    protected TrainingObjectLocator? m_Locator;

    public int storyId => m_StoryId;
    public Sound? soundBegin => m_SoundBegin;
    public Sound? soundEnd => m_SoundEnd;
    public TrainingObjectLocator? locator => m_Locator;

    /// <summary>The card that must still be in the hand when this begins; 0 for none.</summary>
    internal virtual int NeededCard => 0;

    /// <summary>Seconds since the last frame, in the time of the battle if there is one.</summary>
    protected static double Passed => QXBattle.Instance is { Pause: true } ? 0 : Clock.Delta;

    public virtual IEnumerator Run()
    {
        yield return Delay();
        yield return Tell();
    }

    protected override void OnPrepare() => m_Locator = Node.Get<TrainingObjectLocator>();

    protected IEnumerator Delay()
    {
        for (double left = m_Delay; left > 0; left -= Passed)
            yield return null;
    }

    /// <summary>The battle, if there is one, stands until the lesson is over. Then nothing of the board is left.</summary>
    protected AtEnd PauseBattle()
    {
        QXBattle.Instance?.Pause = true;
        return new(() =>
        {
            m_StoryBoard?.Clear();
            QXBattle.Instance?.Pause = false;
        });
    }

    /// <summary>Says what there is to say, until the player taps.</summary>
    protected IEnumerator Tell()
    {
        using var pause = PauseBattle();
        if (m_StoryBoard is not { } board)
            yield break;
        yield return board.Show(this, tweenBackground: true, blockRaycast: true);
        yield return board.WaitClick();
        yield return board.Hide(this);
    }

    /// <summary>Lets the player go on until something is there. What does not come in time is given up.</summary>
    protected IEnumerator WaitFor(Func<bool> isThere, double longest = LongestWait)
    {
        var runner = TrainingBehaviour.Instance;
        runner?.BlockRaycast = false;
        using var end = new AtEnd(() => runner?.BlockRaycast = true);
        for (var left = longest; !isThere(); left -= Passed)
        {
            if (left < 0)
            {
                Log.Warning($"[{GetType().Name}] {Node.Name} goes on without what it waited for");
                yield break;
            }
            yield return null;
        }
    }
}
