namespace Quorvex.Battle;

/// <summary>Sends units walking to a point.</summary>
public sealed class KSRaidEffect : KSEffect
{
    private protected override void DoAplyEffect(KSQuorvexAI target) => throw new NotImplementedException("H effects, buffs");
}
