using System.Numerics;

namespace Quorvex.Game;

/// <summary>Keeps one lasting effect and one lasting sound for each owner until it is stopped.</summary>
public sealed class KSPlayLoopEffectAgent : KSPlayEffectAgent
{
    private readonly Dictionary<int, List<KSSERecord>> m_LoopAudiosDic = [];
    private readonly Dictionary<int, List<Node>> m_LoopEffectsDic = [];

    public override void Play(Component? owner, Vector3 pos)
    {
        var key = KeyOf(owner);
        if (!m_LoopAudiosDic.ContainsKey(key) && KSAudioManager.Instance?.PlaySound(m_Audio, m_AudioPlayCount) is { } record)
            RecordLoopAudio(key, record);
        if (!m_LoopEffectsDic.ContainsKey(key) && Spawn(owner, pos) is { } copy) RecordLoopEffect(key, copy);
    }

    /// <summary>What is to be seen fades.</summary>
    public override void Stop(Component? owner)
    {
        if (m_LoopAudiosDic.Remove(KeyOf(owner), out var records))
            foreach (var record in records)
                KSAudioManager.Instance?.StopSound(record);
        if (!m_LoopEffectsDic.Remove(KeyOf(owner), out var copies)) return;
        foreach (var copy in copies)
            if (copy.GetAllBelow<Particles>() is { Count: > 0 } fading) fading.ForEach(static particles => particles.Stop());
            else copy.Destroy();
    }

    // What ends by itself may be played again.
    private void RecordLoopAudio(int owner, KSSERecord record)
    {
        if (record.m_PlayCount == KSAudioManager.INFINITE_LOOP) m_LoopAudiosDic[owner] = [record];
    }

    private void RecordLoopEffect(int owner, Node copy)
    {
        if (copy.Get<KSAutoDestoryEffect>() is { } life && life.IsAnyLoop()) m_LoopEffectsDic[owner] = [copy];
    }

    private static int KeyOf(Component? owner) => owner?.Node.Id ?? 0;
}
