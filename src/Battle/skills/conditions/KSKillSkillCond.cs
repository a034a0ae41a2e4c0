namespace Quorvex.Battle;

/// <summary>Fires at every so many kills of the unit.</summary>
public sealed class KSKillSkillCond : KSRangeSkillCond
{
    private int mKillCount => Def.TiggerCond2.Int;

    internal override bool CheckConditon() => skill.OwnAI is { } unit && (m_Stored || IsDue(unit.TotalKillCount)) && Launch();

    private bool IsDue(int kills) => mKillCount > 0 && kills > 0 && kills % mKillCount == 0;
}
