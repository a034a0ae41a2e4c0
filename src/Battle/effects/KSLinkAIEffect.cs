namespace Quorvex.Battle;

/// <summary>Links two groups of units.</summary>
public sealed class KSLinkAIEffect : KSEffect
{
    internal override void DoEffect() => throw new NotImplementedException("H effects, buffs");
    internal override void DoEffect(KSQuorvexAI? target) => DoEffect();
}
