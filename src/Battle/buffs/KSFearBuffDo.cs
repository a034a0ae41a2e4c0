namespace Quorvex.Battle;

/// <summary>Drives the unit home.</summary>
public sealed class KSFearBuffDo : KSBuffDo
{
    internal override void BuffDo() => throw new NotImplementedException("H effects, buffs");
    internal override void FinalDo() => throw new NotImplementedException("H effects, buffs");
}
