namespace Quorvex.Battle;

/// <summary>Forces units to attack the caster.</summary>
public sealed class KSRidiculeEffect : KSEffect
{
    internal override void Initial(EffectDef def, KSSkill skill) => throw new NotImplementedException("H effects, buffs");
    internal override void DoEffect() => throw new NotImplementedException("H effects, buffs");
    internal override void DoEffect(KSQuorvexAI? target) => throw new NotImplementedException("H effects, buffs");
}
