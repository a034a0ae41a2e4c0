namespace Quorvex.Battle;

/// <summary>Slides the unit while it is pushed.</summary>
public sealed class KSPushBackLogic : KSQXBaseLogic
{
    private FVector3 m_DisPerFrame;
    private FInt32 m_AccTime, m_PushBackTime;

    internal override void FirstDo()
    {
        base.FirstDo();
        m_DisPerFrame = m_QXAI.m_PushBackDir * KSGlobalDefine.GAME_FRAME_FIXED_SECONDS;
        m_AccTime = FInt32.Zero;
        m_PushBackTime = m_QXAI.m_PushBackTime;
        KSSkillCheckLogic.Switch(m_QXAI, false);
    }

    internal override void DoLogic()
    {
        if (m_AccTime >= m_PushBackTime) return;
        if (m_QXAI.mWeight != 0) m_QXAI.Position += m_DisPerFrame;
        m_AccTime += KSGlobalDefine.GAME_FRAME_FIXED_SECONDS;

        // Whoever froze meanwhile stays here: the thaw brings it back.
        if (m_AccTime >= m_PushBackTime && !IsFrozen) m_QXAI.ChangeState(m_QXAI.m_StandardStateID);
    }

    internal override void FinalDo()
    {
        base.FinalDo();
        if (!IsFrozen) KSSkillCheckLogic.Switch(m_QXAI, true);
    }

    internal override void Visit<V>(ref V v)
    {
        base.Visit(ref v);
        v.Value(nameof(m_DisPerFrame), m_DisPerFrame);
        v.Value(nameof(m_AccTime), m_AccTime);
        v.Value(nameof(m_PushBackTime), m_PushBackTime);
    }
}
