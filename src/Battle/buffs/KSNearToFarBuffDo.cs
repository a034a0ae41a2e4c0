namespace Quorvex.Battle;

/// <summary>Gives a fighter a reach and another attack.</summary>
public sealed class KSNearToFarBuffDo : KSBuffDo
{
    private FInt32 m_Range => Def.BuffCond1.Fixed;

    /// <summary>The attack skill in place of the unit's own.</summary>
    public int skillID => Def.BuffCond2.Int;

    internal override void BuffDo() => Owner.Skills.CreateSkill(skillID);
    internal override void FinalDo() => Owner.Skills.RemoveSkill(KSUnitSkill.TRIGGER_ATTACK, skillID);

    /// <summary>A reach of its own, which only buffs bound later change.</summary>
    internal override FInt32 BuffExe(FInt32 source, ref FInt32 percent, ref FInt32 delta) => m_Range;
}
