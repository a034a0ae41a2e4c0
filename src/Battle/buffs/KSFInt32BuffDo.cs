namespace Quorvex.Battle;

/// <summary>Base of the components that add a fraction, or a percentage.</summary>
public abstract class KSFInt32BuffDo : KSBuffDo
{
    public FInt32 m_Value { get; private protected set; }

    internal override void Initial(KSQXBuff buff)
    {
        base.Initial(buff);
        m_Value = Growth switch
        {
            GROWTH.NONE => Def.BuffCond3.Fixed,
            GROWTH.BY_LEVEL => LevelValue,
            GROWTH.BY_RATIO => Def.BuffCond3.Fixed + RatioSteps(Def.BuffCond4.Fixed - Def.BuffCond3.Fixed),
            _ => FInt32.Zero,
        };
    }

    internal override void Accumulate(KSBuffDo other)
    {
        if (other is KSFInt32BuffDo more) m_Value += more.m_Value;
    }

    internal override FInt32 BuffExe(FInt32 source, ref FInt32 percent, ref FInt32 delta)
    {
        if (valuePercent == VALUE_OR_PERCENT.PERCENT) percent += m_Value;
        else delta += m_Value;
        return source;
    }

    internal override void Visit<V>(ref V v) => v.Value(nameof(m_Value), m_Value);
}
