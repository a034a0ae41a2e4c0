namespace Quorvex.Battle;

/// <summary>Gives a fighter a reach and another attack.</summary>
public sealed class KSNearToFarBuffDo : KSBuffDo
{
    /// <summary>The attack skill in place of the unit's own.</summary>
    public int skillID => Def.BuffCond2.Int;
}
