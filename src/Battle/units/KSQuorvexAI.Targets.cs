namespace Quorvex.Battle;

public sealed partial class KSQuorvexAI
{
    private KSQuorvexAI? mHiTarget { get; set; }

    /// <summary>The unit it attacks, whatever has become of that one. Read it through <see cref="StoredUnit.Live"/>.</summary>
    public KSQuorvexAI? Target { get; private set; }

    /// <summary>The unit that it must attack, while that lives.</summary>
    public KSQuorvexAI? HiTarget => Live(mHiTarget) is { IsDeadOrWillDestroy: false } target ? target : null;

    internal void SetTarget(KSQuorvexAI? target) => Target = target;

    /// <summary>Forces a target on the unit, which turns to it at once. None frees it from any target.</summary>
    internal void SetHiTarget(KSQuorvexAI? target)
    {
        if (target == mHiTarget) return;
        var isNew = target != Target;
        Target = mHiTarget = target;
        if (isNew) ResumeIn(m_StandardStateID);
    }

    /// <summary>Whether others may choose this unit.</summary>
    public bool IsCanBeTarget => !IsDeadOrWillDestroy && !IsPredictDeath && !Buffs.HasBuffWithType(KSQXBuff.BUFF_EFFECT.INVISIBLE);

    /// <summary>The nearest unit of a list, if no farther than the best so far, which is given back otherwise.</summary>
    /// <param name="closest">The distance of the best so far, from edge to edge; the highest number for none.</param>
    public KSQuorvexAI? SearchTarget(
        UnitList units, ref FInt32 closest, KSQuorvexAI? best, bool testAlertRange, bool testAttackRange)
    {
        var candidates = units.OldestFirst;
        if (candidates.IsEmpty) return best;
        var maxRange = testAttackRange ? Buffs.GetFinalAtkRange(Def.MaxRange) : FInt32.Zero;
        if (testAttackRange && maxRange == FInt32.Zero) return best;

        var (position, radius, alertRange) = (Position, MaxColliderEdge, Def.AlertRange);
        var reach = FInt32.MaxValue;
        if (testAlertRange) reach = FInt32.Abs(alertRange);
        if (testAttackRange) reach = FInt32.Min(reach, FInt32.Abs(maxRange - FInt32.Half));

        // Newest first, as each one is measured against the one accepted before it.
        for (var i = candidates.Length - 1; i >= 0; i--)
        {
            var unit = candidates[i];
            var radii = radius + unit.MaxColliderEdge;
            // Most are too far on one axis alone. The spare unit covers all that the exact tests below cut off.
            var limit = FInt32.Min(reach, closest);
            var slack = radii + FInt32.One;
            if (FInt32.Abs(unit.Position.x - position.x) - slack > limit) continue;
            if (FInt32.Abs(unit.Position.z - position.z) - slack > limit) continue;

            var distanceSqu = FVector3.DistanceSquXZ(unit.Position, position);
            if (testAlertRange && distanceSqu > Squared(alertRange + radii)) continue;
            if (testAttackRange && !IsInRange(distanceSqu, radii, maxRange, FInt32.Half)) continue;
            if (closest != FInt32.MaxValue && distanceSqu > Squared(closest + radii)) continue;
            if (!unit.IsCanBeTarget) continue;
            best = unit;
            closest = FInt32.Max(FInt32.Sqrt(distanceSqu) - radii, FInt32.Zero);
        }
        return best;
    }

    /// <param name="offset">How far inside the range the target must be.</param>
    public bool CheckAttackRange(KSQuorvexAI target, FInt32 offset)
    {
        var maxRange = Buffs.GetFinalAtkRange(Def.MaxRange);
        return maxRange != FInt32.Zero
            && IsInRange(FVector3.DistanceSquXZ(target.Position, Position), MaxColliderEdge + target.MaxColliderEdge, maxRange, offset);
    }

    /// <summary>Where to walk to attack a building: the nearest cell of its footprint.</summary>
    public FVector3 GetNearlestGridPos(KSQuorvexAI target)
    {
        var position = target.Position;
        if (target.Def.Template.Grid is not { } size || size is { Width: <= 1, Height: <= 1 }) return position;
        var (x, z, offset) = (position.x.ToFloat(), position.z.ToFloat(), size.Offset);
        var cell = target.Side == 1
            ? Sim.Grid.PointToGrid((float)(x + offset.x.ToFloat()), (float)(z + offset.z.ToFloat()))
            : Sim.Grid.PointToGrid((float)(x - offset.x.ToFloat()), (float)(z - offset.z.ToFloat()));
        var (minX, minY, maxX, maxY) = KSBattleGrid.GetGridMinMax(cell, size.Width, size.Height, target.Side);
        var nearest = position;
        var distanceSqu = FInt32.MaxValue;
        for (var row = minY; row <= maxY; row++)
            for (var column = minX; column <= maxX; column++)
            {
                var middle = Sim.Grid.GridToFPoint(new((byte)column, (byte)row));
                var squ = FVector3.DistanceSqu(middle, Position);
                if (squ >= distanceSqu) continue;
                distanceSqu = squ;
                nearest = new(middle.x, position.y, middle.z);
            }
        return nearest;
    }

    internal void FacingTo(KSQuorvexAI target) => Sim.View.Faced(this, target.Position - Position);

    private bool IsInRange(FInt32 distanceSqu, FInt32 radii, FInt32 maxRange, FInt32 offset) =>
        distanceSqu <= Squared(maxRange + radii - offset)
        && (Def.MinRange == FInt32.Zero || distanceSqu > Squared(Def.MinRange + radii + offset));

    private static FInt32 Squared(FInt32 value) => value * value;

    private void VisitTargets<V>(ref V v) where V : struct, IStateVisitor
    {
        v.Value(nameof(Target), Target);
        v.Value(nameof(mHiTarget), mHiTarget);
    }
}
