namespace Quorvex.Battle;

/// <summary>Fires when the unit has walked long enough.</summary>
public sealed class KSMoveSkillCond : KSSkillTriggerCond
{
    internal override void Initial(KSSkill skill) => throw new NotImplementedException("G skills");
    internal override bool CheckConditon() => throw new NotImplementedException("G skills");
}
