namespace Quorvex.Battle;

/// <summary>Forces units to attack the caster.</summary>
public sealed class KSRidiculeEffect : KSEffect
{
    private protected override void DoAplyEffect(KSQuorvexAI target) => throw new NotImplementedException("H effects, buffs");
}
