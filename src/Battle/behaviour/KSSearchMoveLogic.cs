using UNIT_ATTACK = Quorvex.KSGlobalEnum.UNIT_ATTACK;
using UNIT_MOVE_TYPE = Quorvex.KSGlobalEnum.UNIT_MOVE_TYPE;
using UNIT_TARGET = Quorvex.KSGlobalEnum.UNIT_TARGET;
using UNIT_TYPE = Quorvex.KSGlobalEnum.UNIT_TYPE;

namespace Quorvex.Battle;

/// <summary>Looks for a target and walks or flies to it.</summary>
public sealed class KSSearchMoveLogic : KSSearchLogic
{
    public string m_WaitingAttackState { get; init; } = "WAITING_ATTACK";

    /// <summary>
    /// The target that a unit would choose by itself: one it is forced to, one in its attack range, one that alerts it, and
    /// at last the nearest core.
    /// </summary>
    public static KSQuorvexAI? StandardSearchTarget(KSQuorvexAI unit, int targetSide, UNIT_TARGET targetType, UNIT_ATTACK airFire)
    {
        // A unit that cannot walk up to a forced target must not fall silent over it.
        if (unit.HiTarget is { IsCanBeTarget: true } forced && (CanWalk(unit) || unit.CheckAttackRange(forced, FInt32.Half)))
            return forced;
        var closest = FInt32.MaxValue;
        return Search(unit, targetSide, targetType, airFire, ref closest, testAlertRange: false)
            ?? Search(unit, targetSide, targetType, airFire, ref closest, testAlertRange: true)
            ?? unit.SearchTarget(unit.Sim.Units.AIUnitTypeMap(targetSide, UNIT_TYPE.CORE), ref closest, null, false, false);
    }

    internal override void FirstDo()
    {
        base.FirstDo();
        m_QXAI.m_MoveTime = FInt32.Zero;
    }

    internal override void DoLogic()
    {
        FollowVehicle();
        if (StandardSearchTarget() is { } target && Approach(target)) AttackIfNear(target, m_WaitingAttackState);
    }

    internal override void FinalDo()
    {
        base.FinalDo();
        m_QXAI.m_MoveTime = FInt32.Zero;
    }

    private protected override void Move(FVector3 point)
    {
        if (m_QXAI.Def.FlyUnit == UNIT_MOVE_TYPE.GROUND) base.Move(point);
        else if (m_QXAI.Def.FlyUnit == UNIT_MOVE_TYPE.FLY) FlyMove(point);
    }

    private static KSQuorvexAI? Search(
        KSQuorvexAI unit, int side, UNIT_TARGET targetType, UNIT_ATTACK airFire, ref FInt32 closest, bool testAlertRange)
    {
        var units = unit.Sim.Units;
        KSQuorvexAI? best = null;
        if (targetType == UNIT_TARGET.ALL)
        {
            if (airFire != UNIT_ATTACK.GROUND)
                best = unit.SearchTarget(
                    units.AIMoveTypeMap(side, UNIT_MOVE_TYPE.FLY), ref closest, best, testAlertRange, !testAlertRange);
            return unit.SearchTarget(
                units.AIMoveTypeMap(side, UNIT_MOVE_TYPE.GROUND), ref closest, best, testAlertRange, !testAlertRange);
        }
        if (targetType != UNIT_TARGET.CORE_MAIN)
            best = unit.SearchTarget(units.AIUnitTypeMap(side, UNIT_TYPE.BUILDING), ref closest, best, testAlertRange, !testAlertRange);
        if (targetType != UNIT_TARGET.CORE_BUILD)
            best = unit.SearchTarget(units.AIUnitTypeMap(side, UNIT_TYPE.CORE), ref closest, best, testAlertRange, !testAlertRange);
        return best;
    }

    private static bool CanWalk(KSQuorvexAI unit) => unit.Def.Speed > 0 && !unit.Companions.isPassenger;

    /// <summary>Straight on, whatever lies below. The last step is not shortened.</summary>
    private void FlyMove(FVector3 point)
    {
        var direction = (point - m_QXAI.Position).Normalized;
        Sim.View.Faced(m_QXAI, direction);
        m_QXAI.Position += direction * (m_QXAI.Buffs.GetFinalMoveSpeed(m_QXAI.Def.Speed) * KSGlobalDefine.GAME_FRAME_FIXED_SECONDS);
    }
}
