namespace Quorvex.Battle;

/// <summary>A rule of the computer player.</summary>
public sealed class StrategyDef(AutoGen.StrategySetting record)
{
    public AutoGen.StrategySetting Record { get; } = record;
    public int ID { get; } = record.SerialNumber;
    public int SelfRace { get; } = record.SelfRace;
    public int EnemyRace { get; } = record.EnemyRace;
    public int AILevel { get; } = record.AILevel;
    public int MaxPriority { get; } = record.MaxPriority;

    public IReadOnlyList<int> ConditionIDs { get; } =
    [
        record.Condition1ID, record.Condition2ID, record.Condition3ID, record.Condition4ID, record.Condition5ID,
        record.Condition6ID,
    ];

    public IReadOnlyList<StrategyUsageDef> Usages { get; } =
    [
        new(record.Type1, record.Card1ID, record.Priority1, record.Weight1, record.Position1ID),
        new(record.Type2, record.Card2ID, record.Priority2, record.Weight2, record.Position2ID),
        new(record.Type3, record.Card3ID, record.Priority3, record.Weight3, record.Position3ID),
        new(record.Type4, record.Card4ID, record.Priority4, record.Weight4, record.Position4ID),
        new(record.Type5, record.Card5ID, record.Priority5, record.Weight5, record.Position5ID),
        new(record.Type6, record.Card6ID, record.Priority6, record.Weight6, record.Position6ID),
    ];
}

public sealed record StrategyUsageDef(int Type, int CardID, int Priority, int Weight, int PositionID)
{
    public bool IsEmpty => this is { Type: 0, CardID: 0, Priority: 0, Weight: 0 };
}

public sealed class StrategyConditionDef(AutoGen.StrategyCondition record)
{
    public int ID { get; } = record.SerialNumber;
    public int ConditionType { get; } = record.ConditionType;
    public int Parameter1 { get; } = record.Parameter1;
    public int Parameter2 { get; } = record.Parameter2;
    public int Parameter3 { get; } = record.Parameter3;
    public int Parameter4 { get; } = record.Parameter4;
    public int Parameter5 { get; } = record.Parameter5;
    public int Parameter6 { get; } = record.Parameter6;
    public int Parameter7 { get; } = record.Parameter7;
    public int Parameter8 { get; } = record.Parameter8;
    public int AttachedCondType { get; } = record.AttachedCondType;
    public int AttachedPara1 { get; } = record.AttachedPara1;
    public double AttachedPara2 { get; } = record.AttachedPara2;
    public int AttachedPara3 { get; } = record.AttachedPara3;
    public int AttachedPara4 { get; } = record.AttachedPara4;
    public int AttachedPara5 { get; } = record.AttachedPara5;
    public int AttachedPara6 { get; } = record.AttachedPara6;
}

public sealed class StrategyPositionDef(AutoGen.StrategyPosition record)
{
    public int ID { get; } = record.SerialNumber;
    public int PositionType { get; } = record.PositionType;
    public int Parameter1 { get; } = record.Parameter1;
    public int Parameter2 { get; } = record.Parameter2;
    public int Parameter3 { get; } = record.Parameter3;
    public int Parameter4 { get; } = record.Parameter4;
    public int Parameter5 { get; } = record.Parameter5;
    public int Parameter6 { get; } = record.Parameter6;
    public TextValue Parameter7 { get; } = record.Parameter7;
}
