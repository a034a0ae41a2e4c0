namespace Quorvex.Battle;

/// <summary>Hides the unit from its enemies.</summary>
public sealed class KSInvisibleBuffDo : KSBuffDo
{
    internal override void BuffDo() => throw new NotImplementedException("H effects, buffs");
    internal override void FinalDo() => throw new NotImplementedException("H effects, buffs");
}
