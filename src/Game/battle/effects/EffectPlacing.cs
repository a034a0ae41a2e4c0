using Quorvex.Battle;
using static Quorvex.Game.POSITION_TYPE;

namespace Quorvex.Game;

/// <summary>Finds the place of an effect on units, projectiles and everything else that can own one.</summary>
internal static class EffectPlacing
{
    private const float ChestHeight = .7f;

    /// <summary>Of what sounds at the edge of the field: to be heard from there, but not by one ear alone.</summary>
    private const float WidestPan = .4f;

    /// <summary>Where beams end that are sent to a place on the ground.</summary>
    public static Vector3 Aim(Vector3 pos) => pos with { Y = ChestHeight };

    /// <summary>What the effect hangs on; none for one that stays where it appears.</summary>
    public static Node? GetEffectParent(POSITION_TYPE type, Component? owner) => type switch
    {
        FOLLOW_AI_TRANSFORM => owner?.Node,
        FOLLOW_HIT_POSITION => Point(owner, "HitPoint", static unit => unit.HitPoint),
        FOLLOW_PROJECT_POSITION => Point(owner, "ProjectPoint", static unit => unit.ProjectPoint),
        FOLLOW_SUMMON_POSITION => Point(owner, "SummonPoint", static unit => unit.SummonPoint),
        FOLLOW_HEAD_POSITION => Point(owner, "TopPoint", static unit => unit.HeadPoint),
        _ => null,
    };

    /// <summary>Puts the effect where it belongs. One without a known place keeps that of its template.</summary>
    public static void SetEffectTransform(Node effect, Component? owner, Vector3 pos, POSITION_TYPE type)
    {
        if (type == AT_AI_TRANSFORM && owner is not null) effect.LocalRotation = owner.Node.WorldRotation;
        if (Place(type, owner, pos) is not { } place) return;
        effect.LocalPosition = type == AT_AI_POSITION_XY ? place with { Z = effect.LocalPosition.Z } : place;
    }

    /// <summary>From where its sound comes, as the viewer looks at the field: from -1 (left) to 1.</summary>
    public static float Pan(POSITION_TYPE type, Component? owner, Vector3 pos)
    {
        if ((Place(type, owner, pos) ?? owner?.Node.WorldPosition) is not { } place || BattleSceneView.Instance is not { } scene || QXBattle.Instance is not { } battle) return 0;
        return WidestPan * Math.Clamp(Vector3.Dot(place, scene.battleCamera.Node.Right) / battle.Sim.Grid.HalfWidth, -1, 1);
    }

    /// <summary>The middle of the unit that the owner fights.</summary>
    public static Vector3? Aim(Component? owner) => Place(AT_TARGET_HIT_POSITION, owner, default);

    private static Vector3? Place(POSITION_TYPE type, Component? owner, Vector3 pos) => type switch
    {
        AT_SKILL_TARGET_POSITION => pos,
        AT_AI_TRANSFORM or AT_AI_POSITION or AT_AI_POSITION_XY => owner?.Node.WorldPosition,
        _ => owner switch
        {
            UnitView unit => Place(type, unit),
            ProjectileView projectile => Place(type, projectile),
            _ => null,
        },
    };

    private static Vector3? Place(POSITION_TYPE type, UnitView unit) => type switch
    {
        AT_HIT_POSITION => unit.HitPoint.WorldPosition,
        AT_PROJECT_POSITION => unit.ProjectPoint.WorldPosition,
        AT_SUMMON_POSITION => unit.SummonPoint.WorldPosition,
        AT_HEAD_POSITION => unit.HeadPoint.WorldPosition,
        AT_FUSION_CORE_CENTER => FusionCoreCenter(unit.Unit),
        _ => OfTarget(type, UnitView.Of(unit.Unit?.HiTarget ?? unit.Unit?.Target)),
    };

    private static Vector3? Place(POSITION_TYPE type, ProjectileView projectile) => type switch
    {
        AT_HIT_POSITION or AT_HEAD_POSITION => projectile.m_ProjectileModelCurPos,
        AT_PROJECT_POSITION or AT_SUMMON_POSITION => projectile.m_ProjectileModelStartPos,
        AT_TARGET_POSITION => projectile.Target?.Node.WorldPosition ?? projectile.TargetPosition,
        _ => OfTarget(type, projectile.Target),
    };

    private static Vector3? OfTarget(POSITION_TYPE type, UnitView? target) => type switch
    {
        AT_TARGET_POSITION => target?.Node.WorldPosition,
        AT_TARGET_HIT_POSITION => target?.HitPoint.WorldPosition,
        AT_TARGET_PROJECT_POSITION => target?.ProjectPoint.WorldPosition,
        AT_TARGET_SUMMON_POSITION => target?.SummonPoint.WorldPosition,
        _ => null,
    };

    private static Vector3? FusionCoreCenter(KSQuorvexAI? unit)
    {
        if (QXBattle.Instance?.Sim is not { } sim) return null;
        var seat = (unit?.PlayerID ?? sim.Data.MainID).Index;
        var left = sim.Grid.GridToFPoint(sim.Scene.FusionLeftTowerPos[seat]).ToVector3();
        return (left + sim.Grid.GridToFPoint(sim.Scene.FusionRightTowerPos[seat]).ToVector3()) / 2;
    }

    private static Node? Point(Component? owner, string name, Func<UnitView, Node> ofUnit) => owner switch
    {
        UnitView unit => ofUnit(unit),
        ProjectileView projectile => projectile.Node.GetBelow(name) ?? projectile.Node,
        _ => null,
    };
}
