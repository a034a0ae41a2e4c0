namespace Quorvex.Battle;

/// <summary>Heals, or hurts, again and again.</summary>
public sealed class KSRecoveryBuffDo : KSIntBuffDo
{
    private int m_AddHP { get; set; }

    internal override void Initial(KSQXBuff buff)
    {
        base.Initial(buff);
        m_AddHP = HealthValue;
    }

    internal override void BuffDo()
    {
        if (!Owner.IsDeadOrWillDestroy) Owner.RecoveryHP(m_AddHP);
    }

    internal override void Accumulate(KSBuffDo other)
    {
        if (other is KSRecoveryBuffDo more) m_AddHP += more.m_AddHP;
    }

    internal override void Visit<V>(ref V v)
    {
        base.Visit(ref v);
        v.Value(nameof(m_AddHP), m_AddHP);
    }
}
