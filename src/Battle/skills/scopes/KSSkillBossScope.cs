namespace Quorvex.Battle;

/// <summary>The cores of devil players.</summary>
public sealed class KSSkillBossScope : KSSkillScope
{
    private TARGET_SIDE_TYPE m_TargetSide => (TARGET_SIDE_TYPE)Def.ScopeCond1.Int;

    internal override bool DoScope()
    {
        TargetList.Clear();
        TargetPos = skill.targetPos;
        var seats = TargetSeats.Of(skill, m_TargetSide);
        for (var i = 0; i < seats.Count; i++)
            if (Sim.Data.Players[seats[i].Index].Race == KSGlobalEnum.RACE_TYPE.DEVIL)
                AddBossToTargetList(seats[i]);
        return TargetList.Count > 0;
    }

    private void AddBossToTargetList(QXBattlePlayerID player)
    {
        var cores = Sim.Units.AIUnitTypeMap(player.Side, KSGlobalEnum.UNIT_TYPE.CORE);
        for (var i = 0; i < cores.Count; i++)
            if (cores[i].PlayerID == player && !cores[i].IsDeadOrWillDestroy && !CheckExcluded(cores[i]))
                TargetList.Add(cores[i]);
    }
}
