namespace Quorvex.Battle;

/// <summary>The units in a lane along the field, on both sides of the skill's unit.</summary>
public sealed class KSSkillDirectionScope : KSSkillScope
{
    private TARGET_SIDE_TYPE m_TargetSide => (TARGET_SIDE_TYPE)Def.ScopeCond1.Int;
    private FInt32 m_Height => Def.ScopeCond2.Fixed;
    private FInt32 m_Width => Def.ScopeCond3.Fixed;
    private int m_TargetType => Def.ScopeCond4.Int;

    internal override bool DoScope()
    {
        TargetList.Clear();
        var lane = new Lane(skill.OwnAI?.Position ?? skill.targetPos, m_Height, m_Width);
        var seats = TargetSeats.Of(skill, m_TargetSide);
        for (var i = 0; i < seats.Count; i++)
            Search(TargetList, lane, seats[i]);
        var isAnybodyThere = TargetList.Count > 0;
        if (m_TargetType != 0) TargetList.Clear();
        return isAnybodyThere;
    }
}
