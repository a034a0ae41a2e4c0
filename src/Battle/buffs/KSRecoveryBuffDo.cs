namespace Quorvex.Battle;

/// <summary>Heals, or hurts, again and again.</summary>
public sealed class KSRecoveryBuffDo : KSIntBuffDo
{
    internal override void BuffDo() => throw new NotImplementedException("H effects, buffs");
    internal override void FinalDo() => throw new NotImplementedException("H effects, buffs");
}
