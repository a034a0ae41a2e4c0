namespace Quorvex.Battle;

/// <summary>Sets a card aside for an ambush.</summary>
public sealed class KSAmbushEffect : KSEffect
{
    internal override void DoEffect() => throw new NotImplementedException("C hands");
    internal override void DoEffect(KSQuorvexAI? target) => DoEffect();
}
