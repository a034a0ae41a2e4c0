namespace Quorvex.Battle;

/// <summary>Releases whoever is linked with a unit.</summary>
public sealed class KSCancelLinkEffect : KSEffect
{
    private protected override void DoAplyEffect(KSQuorvexAI target) => throw new NotImplementedException("H effects, buffs");
}
