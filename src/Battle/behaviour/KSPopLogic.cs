namespace Quorvex.Battle;

/// <summary>Plays the entry of the unit, then lets it go.</summary>
public sealed class KSPopLogic : KSQXBaseLogic
{
    private FInt32 m_AccTime;

    public string m_NextState { get; init; } = "SEARCH_MOVE";

    internal override void FirstDo()
    {
        base.FirstDo();
        m_AccTime = FInt32.Zero;
        KSSkillCheckLogic.Switch(m_QXAI, false);
    }

    internal override void DoLogic()
    {
        m_AccTime += KSGlobalDefine.GAME_FRAME_FIXED_SECONDS;
        if (m_AccTime >= ClipLength) m_QXAI.ChangeState(m_NextState);
    }

    internal override void FinalDo()
    {
        base.FinalDo();
        if (!IsFrozen) KSSkillCheckLogic.Switch(m_QXAI, true);
    }

    internal override void Visit<V>(ref V v)
    {
        base.Visit(ref v);
        v.Value(nameof(m_AccTime), m_AccTime);
    }
}
