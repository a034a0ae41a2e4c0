namespace Quorvex.Battle;

/// <summary>Fires at every so many kills of the unit.</summary>
public sealed class KSKillSkillCond : KSSkillTriggerCond
{
    internal override bool CheckConditon() => throw new NotImplementedException("G skills");
}
