namespace Quorvex.Battle;

/// <summary>Fires whenever its card is played.</summary>
public sealed class KSCardDirectSkillCond : KSSkillTriggerCond
{
    internal override bool CheckConditon() => true;
}
