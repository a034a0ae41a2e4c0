namespace Quorvex.Battle;

/// <summary>Takes units from the battle without killing them.</summary>
public sealed class KSRecycleEffect : KSEffect
{
    private protected override void DoAplyEffect(KSQuorvexAI target) => throw new NotImplementedException("H effects, buffs");
}
