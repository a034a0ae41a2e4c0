namespace Quorvex.Battle;

/// <summary>Fires while enough units, or none, are in an area.</summary>
public sealed class KSAreaCheckSkillCond : KSSkillTriggerCond
{
    internal override bool CheckConditon() => throw new NotImplementedException("G skills");
}
