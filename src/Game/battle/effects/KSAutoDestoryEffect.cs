namespace Quorvex.Game;

/// <summary>Ends a spawned effect once everything in it has stopped.</summary>
public sealed class KSAutoDestoryEffect : Component
{
    private const double CheckEvery = 1;

    private List<Particles> m_PSArray = [];
    private List<ClipPlayer> m_AnimationArray = [];

    public bool IsAnyLoop() =>
        m_PSArray.Exists(static particles => particles.IsLasting) ||
        m_AnimationArray.Exists(static player => player.Clips.Any(clip => clip.Wrap is not ClipWrap.Once));

    protected override void OnCreate()
    {
        m_PSArray = Node.GetAllBelow<Particles>();
        m_AnimationArray = Node.GetAllBelow<ClipPlayer>();
        StartTask(Check());
    }

    private IEnumerator Check()
    {
        do
            yield return new Seconds(CheckEvery);
        while (m_PSArray.Exists(static particles => !particles.IsDestroyed && !particles.IsStopped) ||
            m_AnimationArray.Exists(static player => !player.IsDestroyed && player.IsPlaying()));
        Node.Destroy();
    }
}
