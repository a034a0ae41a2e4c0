namespace Quorvex.Battle;

/// <summary>The players that a side condition names, in the order in which rules visit them.</summary>
internal struct TargetSeats
{
    private const int Bits = 2;

    private int seats;

    public int Count { get; private set; }
    public readonly QXBattlePlayerID this[int index] => new(seats >> (index * Bits));

    /// <summary>A random opponent costs one draw, even when there is only one to choose from.</summary>
    public static TargetSeats Of(KSSkill skill, KSSkillScope.TARGET_SIDE_TYPE side)
    {
        var seats = new TargetSeats();
        switch (side)
        {
            case KSSkillScope.TARGET_SIDE_TYPE.LOCAL:
                seats.Add(skill.PlayerID);
                break;
            case KSSkillScope.TARGET_SIDE_TYPE.RANDOM_OPP:
                seats.AddRandomOpponent(skill);
                break;
            case KSSkillScope.TARGET_SIDE_TYPE.LOCAL_AND_RANDOM_OPP:
                seats.Add(skill.PlayerID);
                seats.AddRandomOpponent(skill);
                break;
            case KSSkillScope.TARGET_SIDE_TYPE.ALLY:
                seats.AddAll(skill, skill.ownerSide, step: 2);
                break;
            case KSSkillScope.TARGET_SIDE_TYPE.OPPONENT:
                seats.AddAll(skill, skill.enemySide, step: 2);
                break;
            case KSSkillScope.TARGET_SIDE_TYPE.BOTH:
                seats.AddAll(skill, first: 0, step: 1);
                break;
        }
        return seats;
    }

    private void Add(QXBattlePlayerID player) => seats |= player.Index << (Count++ * Bits);

    private void AddAll(KSSkill skill, int first, int step)
    {
        for (var seat = first; seat < skill.Sim.Data.PlayerCount; seat += step)
            Add(new(seat));
    }

    private void AddRandomOpponent(KSSkill skill)
    {
        var opponents = Of(skill, KSSkillScope.TARGET_SIDE_TYPE.OPPONENT);
        if (opponents.Count > 0) Add(opponents[skill.Sim.Data.Random.Range(0, opponents.Count)]);
    }
}
