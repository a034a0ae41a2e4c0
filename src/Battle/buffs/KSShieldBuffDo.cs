namespace Quorvex.Battle;

/// <summary>Takes damage in the unit's place.</summary>
public sealed class KSShieldBuffDo : KSIntBuffDo
{
    public int maxShieldPoint { get; private set; }
    public int curShieldPoint { get; private set; }

    internal override void Visit<V>(ref V v)
    {
        base.Visit(ref v);
        v.Value(nameof(maxShieldPoint), maxShieldPoint);
        v.Value(nameof(curShieldPoint), curShieldPoint);
    }
}
