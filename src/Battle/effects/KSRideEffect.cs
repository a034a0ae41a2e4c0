namespace Quorvex.Battle;

/// <summary>Seats passengers on a vehicle.</summary>
public sealed class KSRideEffect : KSEffect
{
    internal override void DoEffect() => throw new NotImplementedException("H effects, buffs");
    internal override void DoEffect(KSQuorvexAI? target) => DoEffect();
}
