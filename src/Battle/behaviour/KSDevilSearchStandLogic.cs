namespace Quorvex.Battle;

/// <summary>Stands until a target comes near enough to alert the unit.</summary>
public sealed class KSDevilSearchStandLogic : KSSearchLogic
{
    public string m_SearchMoveState { get; init; } = "SEARCH_MOVE";

    internal override void DoLogic()
    {
        if (m_QXAI.HiTarget is { } forced)
        {
            if (IsAlertedBy(forced)) m_QXAI.ChangeState(m_SearchMoveState);
            else m_QXAI.SetHiTarget(null);
        }
        else if (SearchAlerting() is not null)
        {
            m_QXAI.ChangeState(m_SearchMoveState);
        }
    }

    private bool IsAlertedBy(KSQuorvexAI unit)
    {
        var range = m_QXAI.Def.AlertRange + m_QXAI.MaxColliderEdge + unit.MaxColliderEdge;
        return unit.IsCanBeTarget && FVector3.DistanceSquXZ(unit.Position, m_QXAI.Position) <= range * range;
    }
}
