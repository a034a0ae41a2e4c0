namespace Quorvex.Battle;

/// <summary>Releases whoever is linked with a unit.</summary>
public sealed class KSCancelLinkEffect : KSEffect
{
    internal override void Initial(EffectDef def, KSSkill skill) => throw new NotImplementedException("H effects, buffs");
    internal override void DoEffect() => throw new NotImplementedException("H effects, buffs");
    internal override void DoEffect(KSQuorvexAI? target) => throw new NotImplementedException("H effects, buffs");
}
