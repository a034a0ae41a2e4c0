namespace Quorvex.Battle;

/// <summary>Kills units.</summary>
public sealed class KSDeathEffect : KSEffect
{
    private protected override void DoAplyEffect(KSQuorvexAI target) => throw new NotImplementedException("H effects, buffs");
}
