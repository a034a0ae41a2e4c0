namespace Quorvex.Battle;

/// <summary>One cast, as long as its clip. What is cast is up to whoever sent the unit here.</summary>
public sealed class KSPerformCastLogic : KSQXBaseLogic
{
    private FInt32 m_AccTime;

    public string m_SearchMoveState { get; init; } = "SEARCH_MOVE";
    public bool m_FaceingToTarget { get; init; } = true;

    internal override void FirstDo()
    {
        base.FirstDo();
        m_AccTime = FInt32.Zero;
    }

    internal override void DoLogic()
    {
        m_AccTime += KSGlobalDefine.GAME_FRAME_FIXED_SECONDS;
        if (m_FaceingToTarget && Live(m_QXAI.Target) is { } target) m_QXAI.FacingTo(target);
        if (m_AccTime < ClipLength) return;
        FightableTarget();
        m_QXAI.ChangeState(m_SearchMoveState);
    }

    internal override void Visit<V>(ref V v)
    {
        base.Visit(ref v);
        v.Value(nameof(m_AccTime), m_AccTime);
    }
}
