namespace Quorvex.Battle;

/// <summary>Freezes the unit.</summary>
public sealed class KSForzenBuffDo : KSBuffDo
{
    internal override void BuffDo() => throw new NotImplementedException("H effects, buffs");
    internal override void FinalDo() => throw new NotImplementedException("H effects, buffs");
}
