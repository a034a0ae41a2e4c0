namespace Quorvex.Battle;

/// <summary>Fires at every so many kills of the unit.</summary>
public sealed class KSKillSkillCond : KSSkillTriggerCond
{
    internal override void Initial(KSSkill skill) => throw new NotImplementedException("G skills");
    internal override bool CheckConditon() => throw new NotImplementedException("G skills");
}
