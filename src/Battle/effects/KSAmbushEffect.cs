namespace Quorvex.Battle;

/// <summary>Sets the card aside that a race card was dropped on.</summary>
public sealed class KSAmbushEffect : KSEffect
{
    internal override void DoEffect()
    {
        if (skill is not KSRaceSkill race) return;
        Sim.View.Ambush(race.PlayerID.Index);
        Sim.Cards.DoAmbush(race.PlayerID.Index, race.targetCardID);
    }

    internal override void DoEffect(KSQuorvexAI? target) => DoEffect();
}
