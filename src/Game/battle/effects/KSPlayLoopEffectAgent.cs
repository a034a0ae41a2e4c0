using System.Numerics;

namespace Quorvex.Game;

/// <summary>Keeps one lasting effect for each owner until it is stopped.</summary>
public sealed class KSPlayLoopEffectAgent : KSPlayEffectAgent
{
    private readonly Dictionary<int, List<Node>> m_LoopEffectsDic = [];

    public override void Play(Component? owner, Vector3 pos)
    {
        var key = KeyOf(owner);
        if (m_LoopEffectsDic.ContainsKey(key) || Spawn(owner, pos) is not { } copy) return;
        RecordLoopEffect(key, copy);
    }

    public override void Stop(Component? owner)
    {
        if (!m_LoopEffectsDic.Remove(KeyOf(owner), out var copies)) return;
        foreach (var copy in copies)
            copy.Destroy();
    }

    // What ends by itself may be played again.
    private void RecordLoopEffect(int owner, Node copy)
    {
        if (copy.Get<KSAutoDestoryEffect>() is { } life && life.IsAnyLoop()) m_LoopEffectsDic[owner] = [copy];
    }

    private static int KeyOf(Component? owner) => owner?.Node.Id ?? 0;
}
