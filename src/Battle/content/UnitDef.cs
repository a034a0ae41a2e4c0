namespace Quorvex.Battle;

public sealed class UnitDef(AutoGen.Unit record, UnitTemplate template)
{
    /// <summary>For the view; rules read the fields below.</summary>
    public AutoGen.Unit Record { get; } = record;
    public UnitTemplate Template { get; } = template;

    public int ID { get; } = record.SerialNumber;
    public KSGlobalEnum.UNIT_TYPE UnitType { get; } = (KSGlobalEnum.UNIT_TYPE)record.UnitType;
    public KSGlobalEnum.CARD_RACE Race { get; } = (KSGlobalEnum.CARD_RACE)record.Race;
    public KSGlobalEnum.UNIT_ATTACK AirFire { get; } = (KSGlobalEnum.UNIT_ATTACK)record.AirFire;
    public KSGlobalEnum.UNIT_MOVE_TYPE FlyUnit { get; } = (KSGlobalEnum.UNIT_MOVE_TYPE)record.FlyUnit;
    public KSGlobalEnum.UNIT_TARGET TargetsType { get; } = (KSGlobalEnum.UNIT_TARGET)record.TargetsType;
    public KSGlobalEnum.UNIT_CHARACTERISTIC Characteristic { get; } = (KSGlobalEnum.UNIT_CHARACTERISTIC)record.Characteristic;
    public int Weight { get; } = record.Weight;
    public bool Phantom { get; } = record.Phantom != 0;
    public double Threat { get; } = record.Threat;
    public double Value { get; } = record.Value;

    public int MinHP { get; } = record.MinHP;
    public FInt32 HpMultiplier { get; } = new(record.HpMultiplier);
    public FInt32 Speed { get; } = new(record.Speed);
    public FInt32 HitSpeed { get; } = new(record.HitSpeed);
    public FInt32 MinRange { get; } = new(record.MinRange);
    public FInt32 MaxRange { get; } = new(record.MaxRange);
    public FInt32 AlertRange { get; } = new(record.AlertRange);
    public double MinExistTime { get; } = record.MinExistTime;
    public double MaxExistTime { get; } = record.MaxExistTime;

    public int HitSkill { get; } = record.HitSkill;

    /// <summary>All skills the unit starts with, in the order in which it gets them; 0 for none.</summary>
    public IReadOnlyList<int> SkillIDs { get; } =
    [
        record.HitSkill, record.DisplayedSkill1, record.DisplayedSkill2, record.OtherSkill1, record.OtherSkill2,
        record.OtherSkill3, record.OtherSkill4, record.OtherSkill5,
    ];

    public override string ToString() => Record.ID.ToString();
}
