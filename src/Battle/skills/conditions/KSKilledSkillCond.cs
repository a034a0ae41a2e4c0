namespace Quorvex.Battle;

/// <summary>Fires when the unit dies.</summary>
public sealed class KSKilledSkillCond : KSSkillTriggerCond
{
    internal override bool CheckConditon() => throw new NotImplementedException("G skills");
}
