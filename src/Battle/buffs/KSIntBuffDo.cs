namespace Quorvex.Battle;

/// <summary>Base of the components that add a whole number, or a percentage.</summary>
public abstract class KSIntBuffDo : KSBuffDo
{
    public int m_Value { get; private protected set; }

    /// <summary>The value itself, or its share of the unit's highest health.</summary>
    private protected int HealthValue => valuePercent == VALUE_OR_PERCENT.VALUE
        ? m_Value
        : (int)MathF.Floor((float)(m_Value * Owner.HP.m_Maxmal) / PercentUnit);

    internal override void Initial(KSQXBuff buff)
    {
        base.Initial(buff);
        m_Value = Growth switch
        {
            GROWTH.NONE => Def.BuffCond3.Int,
            GROWTH.BY_LEVEL => LevelValue.ToInt(),
            GROWTH.BY_RATIO => Def.BuffCond3.Int + RatioSteps(Def.BuffCond4.Int - Def.BuffCond3.Int),
            _ => 0,
        };
    }

    internal override void Accumulate(KSBuffDo other)
    {
        if (other is KSIntBuffDo more) m_Value += more.m_Value;
    }

    internal override int BuffExe(int source, ref FInt32 percent, ref FInt32 delta)
    {
        if (valuePercent == VALUE_OR_PERCENT.PERCENT) percent += m_Value;
        else delta += m_Value;
        return source;
    }

    internal override void Visit<V>(ref V v) => v.Value(nameof(m_Value), m_Value);
}
