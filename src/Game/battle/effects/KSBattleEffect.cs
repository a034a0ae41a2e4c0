using System.Globalization;
using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>
/// The effects of skills and buffs, by the number of their record: each child of the root answers for the number that is
/// its name. Effects without an owner of their own live here, too.
/// </summary>
public sealed class KSBattleEffect : Component
{
    private static KSBattleEffect? instance;

    [Slot] private Node m_PlayEffectAgentsRoot;
    [Slot(Optional = true)] private Node? m_BossRushEffect;

    private readonly Dictionary<int, KSIPlayEffectAgent[]> m_PlayEffectAgentsDic = [];

    public static KSBattleEffect? Instance => instance.Live();

    /// <summary>The numbers of all skills and buffs that something is shown for.</summary>
    public IEnumerable<int> Known => m_PlayEffectAgentsDic.Keys;

    public void InitialEffect()
    {
        m_PlayEffectAgentsDic.Clear();
        foreach (var child in m_PlayEffectAgentsRoot.Children)
        {
            if (!int.TryParse(child.Name, NumberStyles.Integer, CultureInfo.InvariantCulture, out var id) || id == 0) continue;
            if (m_PlayEffectAgentsDic.ContainsKey(id)) Log.Error($"[KSBattleEffect] PlayEffectAgents same key [{id}] found.");
            else if (child.GetAll<KSIPlayEffectAgent>() is { Count: > 0 } agents) m_PlayEffectAgentsDic.Add(id, [.. agents]);
        }
    }

    /// <summary>A copy of the effect that ends by itself, under the given node or here.</summary>
    public Node Play(Node template, Node? parent)
    {
        var copy = template.Instantiate(parent ?? Node);
        copy.SetLayer(Node.Layer);
        copy.Add<KSAutoDestoryEffect>();
        return copy;
    }

    /// <summary>Whether something is shown for it.</summary>
    public bool Knows(int id) => m_PlayEffectAgentsDic.ContainsKey(id);

    public void CheckPlayEffectAgent(int id, Cue type, Component? unit) => CheckPlayEffectAgent(id, type, unit, default);

    public void CheckPlayEffectAgent(int id, Cue type, Component? unit, Vector3 pos)
    {
        foreach (var agent in Of(id))
            agent.CheckAndPlay(type, unit, pos);
    }

    /// <summary>Shows what is left of an effect that began earlier.</summary>
    public void ResumeEffectAgent(int id, Component? unit)
    {
        foreach (var agent in Of(id))
            if (agent.Check(Cue.FIRST_DO, unit)) agent.Resume(unit);
    }

    public void StopPlayEffectAgent(int id, Component? unit)
    {
        foreach (var agent in Of(id))
            agent.Stop(unit);
    }

    /// <summary>Marks where the own boss is sent.</summary>
    public void EnableBossRushEffect(Vector3 pos)
    {
        if (m_BossRushEffect is null) return;
        m_BossRushEffect.WorldPosition = pos + new Vector3(0, .1f, 0);
        m_BossRushEffect.Active = true;
    }

    public void DisableBossRushEffect() => m_BossRushEffect?.Active = false;

    protected override void OnCreate()
    {
        if (Instance is not null)
        {
            Node.Destroy();
            return;
        }
        instance = this;
        InitialEffect();
    }

    protected override void OnDestroyed()
    {
        if (instance == this) instance = null;
    }

    private KSIPlayEffectAgent[] Of(int id) => id != 0 && m_PlayEffectAgentsDic.TryGetValue(id, out var agents) ? agents : [];
}
