namespace Quorvex.Battle;

/// <summary>Fires when the unit dies, or only if it dies as a passenger.</summary>
public sealed class KSKilledSkillCond : KSSkillTriggerCond
{
    private bool OnlyAsPassenger => Def.TiggerCond2.Int == 1;

    // The dice come first: they are rolled for every death.
    internal override bool CheckConditon() =>
        Sim.Data.NextProb(Def.TiggerProb) && (!OnlyAsPassenger || skill.OwnAI is { Companions.isPassenger: true });
}
