namespace Quorvex.Battle;

/// <summary>Gives or takes crystals.</summary>
public sealed class KSBattleResourceEffect : KSEffect
{
    /// <summary>The only resource there is.</summary>
    internal const int Crystals = 2;

    private int mCount => Def.EffectCond1.Int;
    private int mType => Def.EffectCond2.Int;

    internal override void DoEffect()
    {
        if (skill.scope is not KSSkillBattleFieldScope scope || mType != Crystals) return;
        var seats = TargetSeats.Of(skill, scope.targetSide);
        for (var i = 0; i < seats.Count; i++)
        {
            Sim.Crystals.AddCurrCost(seats[i].Index, mCount);
            Sim.View.CrystalsGiven(seats[i].Index, skill.OwnAI?.Position ?? skill.targetPos, mCount);
        }
    }

    internal override void DoEffect(KSQuorvexAI? target) => DoEffect();
}
