namespace Quorvex.Battle;

public partial class KSSkillScope
{
    /// <summary>Where a search begins.</summary>
    internal enum CENTRE { OWNER, POINT, DEVIL_CORE }

    /// <summary>Adds the units around a point, of the players that the side names. May roll dice for a random opponent.</summary>
    internal void SearchTarget(List<KSQuorvexAI> result, TARGET_SIDE_TYPE targetSide, FVector3 point, FInt32 radius)
    {
        var seats = TargetSeats.Of(skill, targetSide);
        for (var i = 0; i < seats.Count; i++)
            SearchTarget(result, point, radius, seats[i]);
    }

    internal void SearchTarget(List<KSQuorvexAI> result, FVector3 point, FInt32 radius, QXBattlePlayerID playerID) =>
        Search(result, new Ball(point, radius), playerID);

    private protected void Search<TArea>(List<KSQuorvexAI> result, TArea area, QXBattlePlayerID playerID)
        where TArea : struct, IArea =>
        TargetSearch.Collect(result, skill, playerID, area, m_Excluded);

    /// <summary>Adds the units of the skill's side near a point, whoever owns them: flyers, then those on the ground.</summary>
    private protected void AddNear(List<KSQuorvexAI> result, FVector3 point, FInt32 radiusSqu)
    {
        Add(Sim.Units.AIMoveTypeMap(skill.ownerSide, KSGlobalEnum.UNIT_MOVE_TYPE.FLY));
        Add(Sim.Units.AIMoveTypeMap(skill.ownerSide, KSGlobalEnum.UNIT_MOVE_TYPE.GROUND));

        void Add(UnitList units)
        {
            for (var i = 0; i < units.Count; i++)
                if (!units[i].IsDeadOrWillDestroy && !CheckExcluded(units[i])
                    && FVector3.DistanceSquXZ(units[i].Position, point) <= radiusSqu)
                    result.Add(units[i]);
        }
    }

    /// <summary>The centre that a position condition names: the unit, the aimed point, or a devil player's core.</summary>
    private protected FVector3 DoPositionCond(CENTRE condition) => condition switch
    {
        CENTRE.OWNER => skill.OwnAI?.Position ?? skill.targetPos,
        CENTRE.POINT => skill.targetPos,
        CENTRE.DEVIL_CORE => BossOf(skill.PlayerID)?.Position ?? skill.targetPos,
        _ => FVector3.Zero,
    };

    private KSQuorvexAI? BossOf(QXBattlePlayerID player)
    {
        if (Sim.Data.Players[player.Index].Race != KSGlobalEnum.RACE_TYPE.DEVIL) return null;
        var cores = Sim.Units.AIUnitTypeMap(player.Side, KSGlobalEnum.UNIT_TYPE.CORE);
        for (var i = 0; i < cores.Count; i++)
            if (cores[i].PlayerID == player)
                return cores[i];
        return null;
    }
}
