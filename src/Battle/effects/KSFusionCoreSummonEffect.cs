namespace Quorvex.Battle;

/// <summary>Summons a unit on both tower cells of a fusion player.</summary>
public sealed class KSFusionCoreSummonEffect : KSEffect
{
    internal override void DoEffect() => throw new NotImplementedException("H effects, buffs");
    internal override void DoEffect(KSQuorvexAI? target) => DoEffect();
}
