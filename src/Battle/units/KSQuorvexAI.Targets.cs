namespace Quorvex.Battle;

public sealed partial class KSQuorvexAI
{
    private KSQuorvexAI? mHiTarget { get; set; }

    /// <summary>The unit it attacks, whatever has become of that one. Read it through <see cref="StoredUnit.Live"/>.</summary>
    public KSQuorvexAI? Target { get; private set; }

    /// <summary>The unit that it must attack, while that lives.</summary>
    public KSQuorvexAI? HiTarget => Live(mHiTarget) is { IsDeadOrWillDestroy: false } target ? target : null;

    internal void SetTarget(KSQuorvexAI? target) => throw new NotImplementedException("E units");
    internal void SetHiTarget(KSQuorvexAI? target) => throw new NotImplementedException("E units");

    /// <summary>Whether others may choose this unit.</summary>
    public bool IsCanBeTarget => throw new NotImplementedException("E units");

    /// <summary>The nearest unit of a list, if nearer than the best so far, which is given back otherwise.</summary>
    /// <param name="closest">The distance of the best so far.</param>
    public KSQuorvexAI? SearchTarget(
        UnitList units, ref FInt32 closest, KSQuorvexAI? best, bool testAlertRange, bool testAttackRange) =>
        throw new NotImplementedException("E units");

    public bool CheckAttackRange(KSQuorvexAI target, FInt32 offset) => throw new NotImplementedException("E units");

    /// <summary>Where to walk to attack a building: the nearest point of its footprint.</summary>
    public FVector3 GetNearlestGridPos(KSQuorvexAI target) => throw new NotImplementedException("E units");

    internal void FacingTo(KSQuorvexAI target) => Sim.View.Faced(this, target.Position - Position);

    private void VisitTargets<V>(ref V v) where V : struct, IStateVisitor
    {
        v.Value(nameof(Target), Target);
        v.Value(nameof(mHiTarget), mHiTarget);
    }
}
