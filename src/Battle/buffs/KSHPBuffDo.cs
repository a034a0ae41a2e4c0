namespace Quorvex.Battle;

/// <summary>Changes the highest health.</summary>
public sealed class KSHPBuffDo : KSIntBuffDo
{
    private int m_BonusHP { get; set; }

    /// <summary>What it really gave, and takes away at its end.</summary>
    private int m_GivenHP { get; set; }

    internal override void Initial(KSQXBuff buff)
    {
        base.Initial(buff);
        m_BonusHP = HealthValue;
    }

    /// <summary>A higher limit raises the present health in proportion.</summary>
    internal override void BuffDo()
    {
        var (health, highest) = (Owner.HP.m_Current, Owner.HP.m_Maxmal);
        if (m_BonusHP > 0 && highest > 0) health = (int)((long)health * (highest + m_BonusHP) / highest);
        Raise(m_BonusHP, health);
    }

    internal override void FinalDo() => Raise(-m_GivenHP, Owner.HP.m_Current);

    internal override void Accumulate(KSBuffDo other)
    {
        if (other is KSHPBuffDo more) m_BonusHP += more.m_BonusHP;
    }

    internal override void Visit<V>(ref V v)
    {
        base.Visit(ref v);
        v.Value(nameof(m_BonusHP), m_BonusHP);
        v.Value(nameof(m_GivenHP), m_GivenHP);
    }

    private void Raise(int bonus, int health)
    {
        if (Owner.IsDeadOrWillDestroy || bonus == 0) return;
        m_GivenHP += bonus;
        Owner.HP.m_Maxmal += bonus;
        Owner.HP.m_Current = Math.Max(Math.Min(health, Owner.HP.m_Maxmal), Owner.HP.m_Minimal);
        Owner.ResetPredictHp();
        Sim.View.HealthChanged(Owner);
    }
}
