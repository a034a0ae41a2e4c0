namespace Quorvex.Battle;

/// <summary>Changes the cost of cards.</summary>
public sealed class KSCardResourceEffect : KSEffect
{
    internal override void DoEffect() => throw new NotImplementedException("H effects, buffs");
    internal override void DoEffect(KSQuorvexAI? target) => DoEffect();
}
