namespace Quorvex.Battle;

/// <summary>Changes the highest health.</summary>
public sealed class KSHPBuffDo : KSIntBuffDo
{
    internal override void BuffDo() => throw new NotImplementedException("H effects, buffs");
    internal override void FinalDo() => throw new NotImplementedException("H effects, buffs");
}
