namespace Quorvex.Battle;

/// <summary>Dies, scores a fallen core, and leaves when the clip is over.</summary>
public sealed class KSDeathLogic : KSQXBaseLogic
{
    private const int MostGoals = 3;

    private FInt32 m_AniLength;
    private bool m_DelayDestroy;

    internal override void Register(KSQuorvexAI unit, KSState state)
    {
        base.Register(unit, state);
        m_AniLength = ClipLength;
    }

    internal override void FirstDo()
    {
        base.FirstDo();
        // A core can be killed again while its clip runs, but falls only once.
        var falls = !m_QXAI.IsDead && m_QXAI.UnitType == KSGlobalEnum.UNIT_TYPE.CORE && !m_QXAI.Def.Phantom;
        m_DelayDestroy = m_AniLength > 0;
        Sim.Units.MarkDeadAI(m_QXAI, destroy: !m_DelayDestroy, recycle: false);
        if (!falls) return;
        Sim.Scene.FallenCores.Add(m_QXAI);
        Sim.Outbox.Add(KSCoreDeathAction.Create(m_QXAI));
        Sim.Data.Goals[mEnemySide] = Math.Min(Sim.Data.Goals[mEnemySide] + 1, MostGoals);
        Sim.View.Goal(mEnemySide, m_QXAI);
    }

    internal override void DoLogic()
    {
        if (!m_DelayDestroy) return;
        m_AniLength -= KSGlobalDefine.GAME_FRAME_FIXED_SECONDS;
        if (m_AniLength <= 0) Sim.Units.MarkDeadAI(m_QXAI, destroy: true, recycle: false);
    }

    internal override void Visit<V>(ref V v)
    {
        base.Visit(ref v);
        v.Value(nameof(m_AniLength), m_AniLength);
        v.Value(nameof(m_DelayDestroy), m_DelayDestroy);
    }
}
