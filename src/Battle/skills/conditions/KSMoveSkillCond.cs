namespace Quorvex.Battle;

/// <summary>Fires when the unit has walked long enough.</summary>
public sealed class KSMoveSkillCond : KSSkillTriggerCond
{
    internal override bool CheckConditon() => throw new NotImplementedException("G skills");
}
