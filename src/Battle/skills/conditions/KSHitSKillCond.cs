namespace Quorvex.Battle;

/// <summary>Fires at every attack; the event itself is the condition.</summary>
public sealed class KSHitSKillCond : KSSkillTriggerCond
{
    internal override bool CheckConditon() => true;
}
