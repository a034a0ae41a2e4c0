namespace Quorvex.Battle;

/// <summary>Sends units walking to a point.</summary>
public sealed class KSRaidEffect : KSEffect
{
    internal override void Initial(EffectDef def, KSSkill skill) => throw new NotImplementedException("H effects, buffs");
    internal override void DoEffect() => throw new NotImplementedException("H effects, buffs");
    internal override void DoEffect(KSQuorvexAI? target) => throw new NotImplementedException("H effects, buffs");
}
