namespace Quorvex.Game;

/// <summary>
/// Lets renderers wear something else for a while. Several agents may do so to one unit: the latest is seen, and whichever
/// ends leaves what the others want.
/// </summary>
public abstract class KSChangeLookAgent : KSIPlayEffectAgent
{
    [Slot(Optional = true)] private Renderer? m_Renderer;
    [Slot] private bool m_ApplyWithParticleSystem;

    /// <summary>Who wears it, by the numbers of their nodes. It is put on once, until it is stopped.</summary>
    private readonly HashSet<int> wearers = [];

    public override void Play(Component? owner, Vector3 pos)
    {
        if (!wearers.Add(owner?.Node.Id ?? 0)) return;
        foreach (var renderer in Renderers(owner))
            if (m_ApplyWithParticleSystem || renderer is not Particles)
                Push(renderer);
    }

    public override void Resume(Component? owner) => Play(owner, default);

    public override void Stop(Component? owner)
    {
        if (!wearers.Remove(owner?.Node.Id ?? 0)) return;
        foreach (var renderer in Renderers(owner))
            Pop(renderer);
    }

    private protected abstract void Push(Renderer renderer);
    private protected abstract void Pop(Renderer renderer);

    // Hidden units keep their looks, too.
    private List<Renderer> Renderers(Component? owner) =>
        m_Renderer is not null ? [m_Renderer] : owner?.Node.GetAllBelow<Renderer>(inactive: true) ?? [];
}

/// <summary>What was laid over something else; the first is seen, the last was there before.</summary>
internal sealed class LookStack<T>(T original, Action<T> show)
{
    private readonly List<T> looks = [original];

    public void Push(T look)
    {
        looks.Insert(0, look);
        show(look);
    }

    public void Pop(T look)
    {
        var at = looks.IndexOf(look);
        if (at < 0 || at == looks.Count - 1) return;
        looks.RemoveAt(at);
        show(looks[0]);
    }
}
