namespace Quorvex.Battle;

/// <summary>Base of the components that add a whole number, or a percentage.</summary>
public abstract class KSIntBuffDo : KSBuffDo
{
    public int m_Value { get; private protected set; }

    internal override void Accumulate(KSBuffDo other) => throw new NotImplementedException("H effects, buffs");
    internal override int BuffExe(int source, ref FInt32 percent, ref FInt32 delta) => throw new NotImplementedException("H effects, buffs");

    internal override void Visit<V>(ref V v) => v.Value(nameof(m_Value), m_Value);
}
