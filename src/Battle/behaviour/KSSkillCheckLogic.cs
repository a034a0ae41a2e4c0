namespace Quorvex.Battle;

/// <summary>Runs the attack cool-down and asks the skills that fire by themselves.</summary>
public sealed class KSSkillCheckLogic : KSQXBaseLogic
{
    public bool attackCDEnable { get; internal set; } = true;
    public bool skillCDEnable { get; internal set; } = true;
    public bool skillRangeEnable { get; internal set; } = true;

    /// <summary>Units that appear, slide or are frozen have theirs switched off.</summary>
    internal static void Switch(KSQuorvexAI unit, bool on)
    {
        if (unit.GlobalState is not { } state) return;
        for (var i = 0; i < state.LoopLogic.Count; i++)
            if (state.LoopLogic[i] is KSSkillCheckLogic check)
                check.Enabled = on;
    }

    internal override void FirstDo()
    {
        base.FirstDo();
        m_QXAI.mHitCount = FInt32.Zero;
    }

    internal override void DoLogic()
    {
        if (attackCDEnable)
            m_QXAI.mHitCount = FInt32.Max(m_QXAI.mHitCount - KSGlobalDefine.GAME_FRAME_FIXED_SECONDS, FInt32.Zero);
        if (skillCDEnable) m_QXAI.Skills.CastSkill(0, KSUnitSkill.TRIGGER_CD, direct: false);
        if (skillRangeEnable) m_QXAI.Skills.CastSkill(0, KSUnitSkill.TRIGGER_AREA_CHECK, direct: false);
    }

    internal override void Visit<V>(ref V v)
    {
        base.Visit(ref v);
        v.Value(nameof(attackCDEnable), attackCDEnable);
        v.Value(nameof(skillCDEnable), skillCDEnable);
        v.Value(nameof(skillRangeEnable), skillRangeEnable);
    }
}
