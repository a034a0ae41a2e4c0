namespace Quorvex.Battle;

/// <summary>Fires always.</summary>
public sealed class KSLaunchSkillCond : KSSkillTriggerCond
{
    internal override bool CheckConditon() => true;
}
