namespace Quorvex.Battle;

/// <summary>
/// Base of the conditions that, once due, roll the skill's chance and may also want somebody in range. Without anybody there
/// the cast stays owed: the next checks try again at once.
/// </summary>
public abstract class KSRangeSkillCond : KSSkillTriggerCond
{
    private bool WantsSomebody => Def.TiggerCond3.Int != (int)KSCDSkillCond.LAUNCH_TYPE.DIRECTOR;
    private FInt32 mRange => Def.TiggerCond4.Fixed;
    private KSSkillScope.TARGET_SIDE_TYPE m_TargetSide => (KSSkillScope.TARGET_SIDE_TYPE)Def.TiggerCond5.Int;

    /// <summary>A cast is owed.</summary>
    private protected bool m_Stored { get; private set; }

    internal override void Visit<V>(ref V v) => v.Value(nameof(m_Stored), m_Stored);

    private protected bool Launch()
    {
        if (!Sim.Data.NextProb(Def.TiggerProb)) return false;
        if (!WantsSomebody) return true;
        var found = IsSomebodyInRange();
        m_Stored = !found;
        return found;
    }

    private bool IsSomebodyInRange()
    {
        var side = m_TargetSide;
        if (side == KSSkillScope.TARGET_SIDE_TYPE.LOCAL_AND_RANDOM_OPP)
        {
            // The opponent is drawn only if the player has nobody there himself.
            if (IsInRange(skill.PlayerID)) return true;
            side = KSSkillScope.TARGET_SIDE_TYPE.RANDOM_OPP;
        }
        var seats = TargetSeats.Of(skill, side);
        for (var i = 0; i < seats.Count; i++)
            if (IsInRange(seats[i]))
                return true;
        return false;
    }

    private bool IsInRange(QXBattlePlayerID player)
    {
        if (skill.OwnAI is not { } unit) return false;
        using var found = Sim.Pools.Units.Rent();
        TargetSearch.Collect(found, skill, player, new Ball(unit.Position, mRange));
        return found.Count > 0;
    }
}
