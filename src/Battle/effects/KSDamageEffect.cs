namespace Quorvex.Battle;

/// <summary>Hurts units, and announces the damage of hits under way.</summary>
public sealed class KSDamageEffect : KSEffect
{
    private protected override void DoAplyEffect(KSQuorvexAI target) => throw new NotImplementedException("H effects, buffs");
    internal override void DoPredict(KSQuorvexAI target) => throw new NotImplementedException("H effects, buffs");

    /// <summary>The damage to a target, without doing it.</summary>
    public int GetDamage(KSQuorvexAI target, KSQuorvexAI? caster) => throw new NotImplementedException("H effects, buffs");
}
