namespace Quorvex.Battle;

/// <summary>Base of the components that add a fraction, or a percentage.</summary>
public abstract class KSFInt32BuffDo : KSBuffDo
{
    public FInt32 m_Value { get; private protected set; }

    internal override void Accumulate(KSBuffDo other) => throw new NotImplementedException("H effects, buffs");
    internal override FInt32 BuffExe(FInt32 source, ref FInt32 percent, ref FInt32 delta) => throw new NotImplementedException("H effects, buffs");

    internal override void Visit<V>(ref V v) => v.Value(nameof(m_Value), m_Value);
}
