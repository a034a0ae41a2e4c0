namespace Quorvex.Battle;

public sealed class BuffDef(AutoGen.Buff record)
{
    /// <summary>For the view; rules read the fields below.</summary>
    public AutoGen.Buff Record { get; } = record;

    public int ID { get; } = record.SerialNumber;
    public string BuffClass { get; } = record.BuffClass;
    public string BuffSubClass { get; } = record.BuffSubClass;
    public KSQXBuff.BUFF_RULE BuffRule { get; } = (KSQXBuff.BUFF_RULE)record.BuffRule;
    public KSQXBuff.BUFF_TYPE BuffType { get; } = (KSQXBuff.BUFF_TYPE)record.BuffType;
    public KSQXBuff.BUFF_EFFECT BuffEffect { get; } = (KSQXBuff.BUFF_EFFECT)record.BuffEffect;
    public FInt32 MinDurationTime { get; } = new(record.MinDurationTime);
    public FInt32 MaxDurationTime { get; } = new(record.MaxDurationTime);
    public FInt32 Interval { get; } = new(record.Interval);
    public TextValue BuffCond1 { get; } = record.BuffCond1;
    public TextValue BuffCond2 { get; } = record.BuffCond2;
    public TextValue BuffCond3 { get; } = record.BuffCond3;
    public TextValue BuffCond4 { get; } = record.BuffCond4;
    public int EndTriggeredSkill { get; } = record.EndTriggeredSkill;
    public int EndTriggeredProb { get; } = record.EndTriggeredProb;

    /// <summary>What ends the buff before its time: the used ones of four slots.</summary>
    public IReadOnlyList<BuffCancelDef> Cancels { get; } = [.. new BuffCancelDef[]
    {
        new(1, record.BuffCancel1, record.Cancel1Cond1, record.Cancel1Cond2, record.Cancel1Cond3, record.Cancel1Cond4),
        new(2, record.BuffCancel2, record.Cancel2Cond1, record.Cancel2Cond2, record.Cancel2Cond3, record.Cancel2Cond4),
        new(3, record.BuffCancel3, record.Cancel3Cond1, record.Cancel3Cond2, record.Cancel3Cond3, record.Cancel3Cond4),
        new(4, record.BuffCancel4, record.Cancel4Cond1, record.Cancel4Cond2, record.Cancel4Cond3, record.Cancel4Cond4),
    }.Where(cancel => cancel.Type.Text is not ("" or "0"))];

    public override string ToString() => Record.ID.ToString();
}

public sealed record BuffCancelDef(int Slot, TextValue Type, TextValue Cond1, TextValue Cond2, TextValue Cond3, TextValue Cond4)
{
    public const int ByAttacks = 1, ByHits = 2, ByState = 3;

    /// <summary>The last slot cuts off what the others round.</summary>
    public bool IsCutOff => Slot == 4;

    /// <summary>How many attacks or hits end the buff; 0 for no number of them.</summary>
    public int Count(FInt32 levelRatio) => Cond1.Text switch
    {
        "0" => Cond2.Int,
        "1" => Cond2.Int + ((Cond3.Int - Cond2.Int) * levelRatio + (IsCutOff ? FInt32.Zero : FInt32.Half)).ToInt(),
        _ => 0,
    };
}
