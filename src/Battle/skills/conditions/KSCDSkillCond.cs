namespace Quorvex.Battle;

/// <summary>Fires when a cool-down is over. It is asked once a frame, which moves its clock.</summary>
public sealed class KSCDSkillCond : KSRangeSkillCond
{
    /// <summary>Whether somebody must be in range. Walking and killing conditions ask the same.</summary>
    public enum LAUNCH_TYPE { DIRECTOR, RANGE }

    /// <summary>A skill with a cool-down of an hour fires once and is then taken from its unit.</summary>
    private const int Once = 3600;

    /// <summary>Seconds until the next cast: the first wait differs from the others.</summary>
    private FInt32 mCD { get; set; }
    private FInt32 mCount { get; set; }
    private bool m_CanRemoveNextTime { get; set; }

    internal override void Initial(KSSkill skill)
    {
        base.Initial(skill);
        mCD = Def.TiggerCond2.Fixed;
    }

    internal override bool CheckConditon()
    {
        var fires = IsOver() && Launch();
        if (m_CanRemoveNextTime) skill.OwnAI?.Skills.RemoveSkill(Def.TriggerCode, Def.ID);
        else m_CanRemoveNextTime = fires && mCD >= Once;
        return fires;
    }

    internal override void Visit<V>(ref V v)
    {
        base.Visit(ref v);
        v.Value(nameof(mCD), mCD);
        v.Value(nameof(mCount), mCount);
        v.Value(nameof(m_CanRemoveNextTime), m_CanRemoveNextTime);
    }

    private bool IsOver()
    {
        if (!m_Stored)
        {
            mCount += KSGlobalDefine.GAME_FRAME_FIXED_SECONDS;
            if (mCount < mCD) return false;
            mCount -= mCD;
        }
        mCD = Def.CD;
        return true;
    }
}
