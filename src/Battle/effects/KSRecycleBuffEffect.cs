namespace Quorvex.Battle;

/// <summary>Removes up to three buffs, each with a chance.</summary>
public sealed class KSRecycleBuffEffect : KSEffect
{
    private protected override void DoAplyEffect(KSQuorvexAI target) => throw new NotImplementedException("H effects, buffs");
}
