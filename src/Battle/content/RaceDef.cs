namespace Quorvex.Battle;

public sealed class RaceDef(AutoGen.Race record)
{
    public int ID { get; } = record.SerialNumber;
    public KSGlobalEnum.RACE_TYPE Race { get; } = (KSGlobalEnum.RACE_TYPE)(record.Type - 1);

    /// <summary>The number of the race card.</summary>
    public int RaceSkill { get; } = record.RaceSkill;
    public int SingleLocationID { get; } = record.SingleLocationID;
    public int HLocationID { get; } = record.HLocationID;
    public int DLocationID { get; } = record.DLocationID;
    public int FLocationID { get; } = record.FLocationID;

    /// <summary>The core layout beside an ally of that race, or alone.</summary>
    public int LocationID(KSGlobalEnum.RACE_TYPE? ally) => ally switch
    {
        null => SingleLocationID,
        KSGlobalEnum.RACE_TYPE.HUMAN => HLocationID,
        KSGlobalEnum.RACE_TYPE.DEVIL => DLocationID,
        KSGlobalEnum.RACE_TYPE.FUSION => FLocationID,
        _ => 0,
    };
}

/// <summary>Where a player's cores stand, as side 0 sees it: core cards and their cells. Card 0 means none.</summary>
public sealed class CoreLayoutDef(AutoGen.RaceBattleLocation record)
{
    public IReadOnlyList<(int CardID, Byte2 Cell)> Cores { get; } =
    [
        (record.Core1ID, new((byte)record.Core1X, (byte)record.Core1Y)),
        (record.Core2ID, new((byte)record.Core2X, (byte)record.Core2Y)),
        (record.Core3ID, new((byte)record.Core3X, (byte)record.Core3Y)),
    ];
}
