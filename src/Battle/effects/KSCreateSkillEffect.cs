namespace Quorvex.Battle;

/// <summary>Gives units skills.</summary>
public class KSCreateSkillEffect : KSEffect
{
    internal override void Initial(EffectDef def, KSSkill skill) => throw new NotImplementedException("H effects, buffs");
    internal override void DoEffect() => throw new NotImplementedException("H effects, buffs");
    internal override void DoEffect(KSQuorvexAI? target) => throw new NotImplementedException("H effects, buffs");

    private protected virtual void DoAplyEffect(KSQuorvexAI target) => throw new NotImplementedException("H effects, buffs");
}
