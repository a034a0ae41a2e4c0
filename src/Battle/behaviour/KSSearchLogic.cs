namespace Quorvex.Battle;

/// <summary>Base of the logics that look for a target. An interrupted unit returns to the one it was in.</summary>
public abstract class KSSearchLogic : KSQXBaseLogic
{
    internal override void FirstDo()
    {
        base.FirstDo();
        m_QXAI.m_StandardStateID = m_State.m_StateID;
    }

    private protected KSQuorvexAI? StandardSearchTarget() =>
        KSSearchMoveLogic.StandardSearchTarget(m_QXAI, mEnemySide, m_QXAI.Def.TargetsType, m_QXAI.Def.AirFire);

    /// <summary>For those who do not walk: attacks the target if it is near. Mostly nobody is, and it need not be chosen.</summary>
    private protected void AttackFromHere(string attackState)
    {
        if (IsAnybodyInRange() && StandardSearchTarget() is { } target) AttackIfNear(target, attackState);
    }

    /// <summary>The nearest enemy within alert range, whatever the unit would rather fight.</summary>
    private protected KSQuorvexAI? SearchAlerting()
    {
        var (units, closest) = (Sim.Units, FInt32.MaxValue);
        KSQuorvexAI? best = null;
        if (m_QXAI.Def.AirFire != KSGlobalEnum.UNIT_ATTACK.GROUND)
            best = m_QXAI.SearchTarget(units.AIMoveTypeMap(mEnemySide, KSGlobalEnum.UNIT_MOVE_TYPE.FLY), ref closest, best, true, false);
        best = m_QXAI.SearchTarget(units.AIMoveTypeMap(mEnemySide, KSGlobalEnum.UNIT_MOVE_TYPE.GROUND), ref closest, best, true, false);
        return m_QXAI.SearchTarget(units.AIUnitTypeMap(mEnemySide, KSGlobalEnum.UNIT_TYPE.CORE), ref closest, best, true, false);
    }

    /// <summary>A frame toward a target, and the skills that go off while walking.</summary>
    /// <returns>False if one of those skills was the unit's end.</returns>
    private protected bool Approach(KSQuorvexAI target)
    {
        m_QXAI.m_MoveTime += KSGlobalDefine.GAME_FRAME_FIXED_SECONDS;
        m_QXAI.Skills.CastSkill(0, KSUnitSkill.TRIGGER_MOVE, direct: false);
        if (m_QXAI.IsDeadOrWillDestroy) return false;
        Move(m_QXAI.GetNearlestGridPos(target));
        return true;
    }

    private protected virtual void Move(FVector3 point)
    {
        m_QXAI.Walk.PathFind(m_QXAI.Position, point);
        m_QXAI.Walk.PathMove();
    }

    /// <summary>
    /// Goes over to the attack once the target is half a unit inside the range. From there it may move a little without
    /// getting away.
    /// </summary>
    private protected void AttackIfNear(KSQuorvexAI target, string attackState)
    {
        if (!m_QXAI.CheckAttackRange(target, FInt32.Half)) return;
        m_QXAI.SetTarget(target);
        m_QXAI.ChangeState(attackState);
    }

    private bool IsAnybodyInRange()
    {
        if (m_QXAI.HiTarget is not null) return true;
        var closest = FInt32.MaxValue;
        for (var type = KSGlobalEnum.UNIT_MOVE_TYPE.GROUND; type < KSGlobalEnum.UNIT_MOVE_TYPE.MAX; type++)
            if (m_QXAI.SearchTarget(Sim.Units.AIMoveTypeMap(mEnemySide, type), ref closest, null, false, true) is not null)
                return true;
        return false;
    }
}
