namespace Quorvex.Battle;

/// <summary>Has the caster dash past its target.</summary>
public sealed class KSDriftEffect : KSEffect
{
    /// <summary>Only the first target counts.</summary>
    internal override void DoEffect() => throw new NotImplementedException("H effects, buffs");

    private protected override void DoAplyEffect(KSQuorvexAI target) => throw new NotImplementedException("H effects, buffs");
}
