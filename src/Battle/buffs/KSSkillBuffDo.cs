namespace Quorvex.Battle;

/// <summary>Gives the unit a skill while it lasts.</summary>
public sealed class KSSkillBuffDo : KSBuffDo
{
    private int m_SkillID => Def.BuffCond1.Int;
    private int m_Prob => Def.BuffCond2.Int;
    private bool m_SkillCreated { get; set; }

    internal override void BuffDo()
    {
        if (!Sim.Data.NextProb(m_Prob)) return;
        Owner.Skills.CreateSkill(m_SkillID);
        m_SkillCreated = true;
    }

    internal override void FinalDo()
    {
        if (m_SkillCreated && Sim.Content.Skill(m_SkillID) is { } skill) Owner.Skills.RemoveSkill(skill.TriggerCode, skill.ID);
        m_SkillCreated = false;
    }

    internal override void Visit<V>(ref V v) => v.Value(nameof(m_SkillCreated), m_SkillCreated);
}
