namespace Quorvex.Battle;

/// <summary>Walks up to whatever alerts the unit, and stands still once nothing is left to fight.</summary>
public sealed class KSDevilSearchMoveLogic : KSSearchLogic
{
    public string m_IdleState { get; init; } = "READY";
    public string m_WaitingAttackState { get; init; } = "WAITING_ATTACK";

    internal override void FirstDo()
    {
        base.FirstDo();
        m_QXAI.m_MoveTime = FInt32.Zero;
    }

    internal override void DoLogic()
    {
        var target = m_QXAI.HiTarget is { IsCanBeTarget: true } forced ? forced : SearchAlerting();
        if (target is null) m_QXAI.ChangeState(m_IdleState);
        else if (Approach(target)) AttackIfNear(target, m_WaitingAttackState);
    }

    internal override void FinalDo()
    {
        base.FinalDo();
        m_QXAI.m_MoveTime = FInt32.Zero;
    }
}
