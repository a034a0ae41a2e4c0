namespace Quorvex.Battle;

/// <summary>Casts up to three skills, each with a chance.</summary>
public sealed class KSTriggerSkillEffect : KSEffect
{
    internal override void Initial(EffectDef def, KSSkill skill) => throw new NotImplementedException("H effects, buffs");
    internal override void DoEffect() => throw new NotImplementedException("H effects, buffs");
    internal override void DoEffect(KSQuorvexAI? target) => throw new NotImplementedException("H effects, buffs");
}
