namespace Quorvex.Battle;

/// <summary>Removes up to three buffs, each with a chance.</summary>
public sealed class KSRecycleBuffEffect : KSEffect
{
    internal override void Initial(EffectDef def, KSSkill skill) => throw new NotImplementedException("H effects, buffs");
    internal override void DoEffect() => throw new NotImplementedException("H effects, buffs");
    internal override void DoEffect(KSQuorvexAI? target) => throw new NotImplementedException("H effects, buffs");
}
