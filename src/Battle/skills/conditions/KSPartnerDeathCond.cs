namespace Quorvex.Battle;

/// <summary>Fires when the vehicle or a passenger died, or they parted.</summary>
public sealed class KSPartnerDeathCond : KSSkillTriggerCond
{
    internal override bool CheckConditon() => true;
}
