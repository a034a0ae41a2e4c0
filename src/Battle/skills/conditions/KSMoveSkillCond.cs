namespace Quorvex.Battle;

/// <summary>Fires when the unit has walked long enough, and goes on while it walks.</summary>
public sealed class KSMoveSkillCond : KSRangeSkillCond
{
    private FInt32 mTime => Def.TiggerCond2.Fixed;

    internal override bool CheckConditon() =>
        skill.OwnAI is { CurrentState.m_StateID: KSQuorvexAI.SearchMoveStateID } unit
        && (m_Stored || unit.m_MoveTime >= mTime)
        && Launch();
}
