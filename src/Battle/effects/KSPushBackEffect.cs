namespace Quorvex.Battle;

/// <summary>Pushes units away from a point.</summary>
public sealed class KSPushBackEffect : KSEffect
{
    private protected override void DoAplyEffect(KSQuorvexAI target) => throw new NotImplementedException("H effects, buffs");
}
