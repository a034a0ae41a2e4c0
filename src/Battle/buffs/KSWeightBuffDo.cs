namespace Quorvex.Battle;

/// <summary>Changes the weight.</summary>
public sealed class KSWeightBuffDo : KSBuffDo
{
    internal override void BuffDo() => throw new NotImplementedException("H effects, buffs");
    internal override void FinalDo() => throw new NotImplementedException("H effects, buffs");
}
