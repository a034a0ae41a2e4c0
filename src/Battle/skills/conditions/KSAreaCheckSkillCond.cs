namespace Quorvex.Battle;

/// <summary>Fires while enough units, or none, are in an area.</summary>
public sealed class KSAreaCheckSkillCond : KSSkillTriggerCond
{
    /// <summary>Who is counted.</summary>
    internal enum COUNTED { WITH_BUFF, ON_GROUND, FLYING, ALL }

    private FInt32 m_Radius => Def.TiggerCond2.Fixed;
    private KSSkillScope.TARGET_SIDE_TYPE m_TargetSide => (KSSkillScope.TARGET_SIDE_TYPE)Def.TiggerCond3.Int;
    private COUNTED mCond4 => (COUNTED)Def.TiggerCond4.Int;
    private int mCond5 => Def.TiggerCond5.Int;
    private int mCond6 => Def.TiggerCond6.Int;

    internal override bool CheckConditon()
    {
        using var found = Sim.Pools.Units.Rent();
        var seats = TargetSeats.Of(skill, m_TargetSide);
        for (var i = 0; i < seats.Count; i++)
            Collect(found, seats[i]);
        return mCond4 == COUNTED.WITH_BUFF ? Reaches(CountBuff(found, mCond5), mCond6) : Reaches(found.Count, mCond5);
    }

    private static bool Reaches(int count, int threshold) => threshold < 0 ? count == 0 : count >= threshold;

    private static int CountBuff(List<KSQuorvexAI> units, int buff)
    {
        var count = 0;
        for (var i = 0; i < units.Count; i++)
            if (units[i].Buffs.HasBuff(buff))
                count++;
        return count;
    }

    private void Collect(List<KSQuorvexAI> found, QXBattlePlayerID player)
    {
        var search = Sim.Units.NextSearch();
        if (mCond4 != COUNTED.FLYING) Add(KSGlobalEnum.UNIT_MOVE_TYPE.GROUND);
        if (mCond4 != COUNTED.ON_GROUND) Add(KSGlobalEnum.UNIT_MOVE_TYPE.FLY);

        void Add(KSGlobalEnum.UNIT_MOVE_TYPE type) => TargetSearch.Add(
            found, Sim.Units.AIMoveTypeMap(player.Side, type), player, new Ball(skill.targetPos, m_Radius),
            Sim.Content.Exclusion(Def.TiggerCond7.Int), search);
    }
}
