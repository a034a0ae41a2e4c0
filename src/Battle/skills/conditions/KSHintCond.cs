namespace Quorvex.Battle;

/// <summary>Fires always.</summary>
public sealed class KSHintCond : KSSkillTriggerCond
{
    internal override bool CheckConditon() => true;
}
