namespace Quorvex.Battle;

/// <summary>Gives or takes crystals.</summary>
public sealed class KSBattleResourceEffect : KSEffect
{
    internal override void DoEffect() => throw new NotImplementedException("H effects, buffs");
    internal override void DoEffect(KSQuorvexAI? target) => DoEffect();
}
