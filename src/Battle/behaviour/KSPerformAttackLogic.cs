namespace Quorvex.Battle;

/// <summary>One attack: its hit, its cool-down and its skills.</summary>
public sealed class KSPerformAttackLogic : KSQXBaseLogic
{
    private FInt32 m_AccTime;
    private bool m_CheckAtk;

    public string m_SearchMoveState { get; init; } = "SEARCH_MOVE";
    public string m_WaitingAttackState { get; init; } = "WAITING_ATTACK";
    public bool m_FaceingToTarget { get; init; } = true;

    internal override void FirstDo()
    {
        base.FirstDo();
        m_CheckAtk = true;
        m_AccTime = FInt32.Zero;
    }

    internal override void DoLogic()
    {
        m_AccTime += KSGlobalDefine.GAME_FRAME_FIXED_SECONDS;
        if (m_CheckAtk && m_AccTime >= m_QXAI.Def.Template.HitTime)
        {
            m_CheckAtk = false;
            // What the blow took so far is part of the wait for the next one.
            m_QXAI.mHitCount = FInt32.Max(m_QXAI.Buffs.GetFinalAtkSpeed(m_QXAI.Def.HitSpeed) - m_AccTime, FInt32.Zero);
            m_QXAI.Skills.CastSkill(m_QXAI.Buffs.HasRangeBuff(), KSUnitSkill.TRIGGER_ATTACK, direct: true);
        }
        if (m_FaceingToTarget && Live(m_QXAI.Target) is { } target) m_QXAI.FacingTo(target);

        var isOver = ClipLength > 0 ? m_AccTime >= ClipLength : !m_CheckAtk;
        if (isOver) m_QXAI.ChangeState(FightableTarget() is null ? m_SearchMoveState : m_WaitingAttackState);
    }

    internal override void Visit<V>(ref V v)
    {
        base.Visit(ref v);
        v.Value(nameof(m_AccTime), m_AccTime);
        v.Value(nameof(m_CheckAtk), m_CheckAtk);
    }
}
