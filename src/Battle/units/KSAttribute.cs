namespace Quorvex.Battle;

/// <summary>A whole number of a unit between its limits: its health.</summary>
public sealed class KSIntAttribute(int value)
{
    public int m_Minimal { get; internal set; }
    public int m_Maxmal { get; internal set; } = value;
    public int m_Current { get; internal set; } = value;

    internal void Visit<V>(ref V v, string name) where V : struct, IStateVisitor
    {
        v.Begin(name);
        v.Value(nameof(m_Minimal), m_Minimal);
        v.Value(nameof(m_Maxmal), m_Maxmal);
        v.Value(nameof(m_Current), m_Current);
        v.End();
    }
}
