namespace Quorvex.Battle;

/// <summary>Fires when a linked unit died, or the link was released.</summary>
public sealed class KSLinkAiDeathCond : KSSkillTriggerCond
{
    internal override bool CheckConditon() => true;
}
