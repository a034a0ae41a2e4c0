namespace Quorvex.Game;

/// <summary>Keeps one lasting sound and one lasting effect for each owner until it is stopped.</summary>
public sealed class KSPlayLoopEffectAgent : KSPlayEffectAgent
{
    // What ends by itself is not kept here, so it may be played again.
    private readonly Dictionary<int, KSSERecord> m_LoopAudiosDic = [];
    private readonly Dictionary<int, Node> m_LoopEffectsDic = [];

    public override void Play(Component? owner, Vector3 pos)
    {
        var key = KeyOf(owner);
        if (!m_LoopAudiosDic.ContainsKey(key) && PlayAudio(owner, pos) is { m_AudioSource.Loop: true } sound) m_LoopAudiosDic.Add(key, sound);
        Show(owner, pos);
    }

    public override void Resume(Component? owner) => Show(owner, default)?.Destroy();

    /// <summary>What is to be seen fades.</summary>
    public override void Stop(Component? owner)
    {
        var key = KeyOf(owner);
        if (m_LoopAudiosDic.Remove(key, out var sound)) KSAudioManager.Instance?.StopSound(sound);
        if (!m_LoopEffectsDic.Remove(key, out var copy)) return;
        if (copy.GetAllBelow<Particles>() is { Count: > 0 } fading) fading.ForEach(static particles => particles.Stop());
        else copy.Destroy();
    }

    /// <returns>What ends by itself.</returns>
    private Node? Show(Component? owner, Vector3 pos)
    {
        if (m_LoopEffectsDic.ContainsKey(KeyOf(owner)) || Spawn(owner, pos) is not { } copy) return null;
        if (!copy.Get<KSAutoDestoryEffect>()!.IsAnyLoop()) return copy;
        m_LoopEffectsDic.Add(KeyOf(owner), copy);
        return null;
    }

    private static int KeyOf(Component? owner) => owner?.Node.Id ?? 0;
}
