namespace Quorvex.Battle;

/// <summary>Binds up to three buffs, each with a chance.</summary>
public sealed class KSBuffEffect : KSEffect
{
    internal override void DoEffect() => throw new NotImplementedException("H effects, buffs");
    internal override void DoEffect(KSQuorvexAI? target) => throw new NotImplementedException("H effects, buffs");
}
