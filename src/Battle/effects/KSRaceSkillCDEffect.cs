namespace Quorvex.Battle;

/// <summary>Lengthens or shortens the cool-down of the player's race card.</summary>
public sealed class KSRaceSkillCDEffect : KSEffect
{
    internal const int RaceCard = 2;

    private FInt32 m_TimeCD => Def.EffectCond1.Fixed;
    private int mType => Def.EffectCond2.Int;

    internal override void DoEffect()
    {
        if (mType == RaceCard) Sim.Cards.GetPlayerCards(skill.PlayerID.Index).RaceCard?.AddCDTime(m_TimeCD);
    }

    internal override void DoEffect(KSQuorvexAI? target) => DoEffect();
}
