namespace Quorvex.Battle;

/// <summary>Pulls units towards the caster.</summary>
public sealed class KSGetNearEffect : KSEffect
{
    private protected override void DoAplyEffect(KSQuorvexAI target) => throw new NotImplementedException("H effects, buffs");
}
