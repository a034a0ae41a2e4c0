namespace Quorvex.Battle;

/// <summary>Fires when the unit dies.</summary>
public sealed class KSKilledSkillCond : KSSkillTriggerCond
{
    internal override void Initial(KSSkill skill) => throw new NotImplementedException("G skills");
    internal override bool CheckConditon() => throw new NotImplementedException("G skills");
}
