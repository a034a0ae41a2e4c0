namespace Quorvex.Battle;

/// <summary>Vehicles and passengers, links, substitutes, and the partner of a fusion.</summary>
public sealed partial class KSQuorvexAI
{
    private readonly List<Passenger> m_Passengers = [];
    private readonly List<KSQuorvexAI> mLinkAi = [];

    /// <summary>A unit on board, and its seat.</summary>
    public readonly record struct Passenger(KSQuorvexAI Unit, int Seat);

    public bool isPassenger { get; private set; }

    /// <summary>The unit it rides in.</summary>
    public KSQuorvexAI? mVehicle { get; private set; }

    /// <summary>How many seats it has. A second ride may fill them again.</summary>
    public int MountPoints => Def.Template.MountPoints;
    public IReadOnlyList<Passenger> Passengers => m_Passengers;

    /// <summary>The unit that takes this one's damage.</summary>
    public KSQuorvexAI? mSubstitute { get; private set; }

    /// <summary>The unit whose shields fill this one's fusion bar.</summary>
    public KSQuorvexAI? FusionSPAI { get; private set; }
    public IReadOnlyList<KSQuorvexAI> LinkAi => mLinkAi;

    /// <summary>The radius of its body, or that of whatever carries it.</summary>
    public FInt32 MaxColliderEdge => isPassenger ? Carrier.radius : radius;

    /// <summary>Where its projectiles start.</summary>
    public FVector3 ProjectPoint => Carrier.Position;

    /// <summary>Where units that it summons appear.</summary>
    public FVector3 SummonPoint => Side == 1 ? Position - Def.Template.SummonPoint : Position + Def.Template.SummonPoint;

    /// <summary>Whether a unit may get on: a living one that rides nowhere else, and does not carry this one itself.</summary>
    internal bool CanSeat(KSQuorvexAI rider)
    {
        if (rider.IsDeadOrWillDestroy || rider.isPassenger) return false;
        for (var unit = this; unit is not null; unit = Live(unit.mVehicle))
            if (unit == rider)
                return false;
        return true;
    }

    /// <summary>Takes a passenger into a seat. Ask <see cref="CanSeat"/> before.</summary>
    internal void Seat(KSQuorvexAI rider, int seat)
    {
        rider.isPassenger = true;
        rider.mVehicle = this;
        m_Passengers.Add(new(rider, seat));
        Sim.View.Seated(rider, this, seat);
    }

    /// <summary>Lets every passenger go around a point, or the unit's own position. Seat by seat: those of one seat share a place.</summary>
    internal void UnloadPassenger(FVector3? centre = null)
    {
        if (m_Passengers.Count == 0) return;
        using var riders = Sim.Pools.Units.Rent();
        for (var seat = 0; seat < MountPoints; seat++)
        {
            riders.Clear();
            CollectPassengers(riders, seat);
            for (var i = 0; i < riders.Count; i++)
                if (riders[i] is { IsDeadOrWillDestroy: false, isPassenger: true } rider)
                    Release(rider, KSAIFormation.GetPosition(centre ?? Position, MountPoints, seat, rider.Side));
        }
    }

    internal void SetSubstitute(KSQuorvexAI? substitute)
    {
        mSubstitute = substitute;
        Sim.View.SubstituteChanged(this);
    }

    /// <summary>Adds a unit to this one's links; the other side of the link is made the same way. Nobody is linked to himself.</summary>
    internal void Link(KSQuorvexAI other)
    {
        if (other != this) mLinkAi.Add(other);
    }

    /// <summary>Lets every linked unit go, around a point if one is given.</summary>
    internal void UnloadLinkAI(FVector3? centre = null)
    {
        if (mLinkAi.Count == 0) return;
        using var links = Sim.Pools.Units.Copy(mLinkAi);
        for (var i = 0; i < links.Count; i++)
        {
            if (Live(links[i]) is not { IsDeadOrWillDestroy: false } other) continue;
            if (IsDead) other.OnLinkAiDeath();
            while (other.mLinkAi.Remove(this)) { }
            if (centre is { } middle) other.PutDown(KSAIFormation.GetPosition(middle, links.Count, i, other.Side));
            other.ResumeIn(other.m_StandardStateID);
            other.CastSkill(0, KSUnitSkill.TRIGGER_CANCEL_LINK_AI, direct: false);
        }
        mLinkAi.Clear();
    }

    internal void OnPartnerDeath() => CastSkill(0, KSUnitSkill.TRIGGER_PARTNER_DEATH, direct: false);
    internal void OnLinkAiDeath() => CastSkill(0, KSUnitSkill.TRIGGER_LINK_AI_DEATH, direct: false);

    internal void SetFusionSPAI(KSQuorvexAI? partner)
    {
        FusionSPAI = partner;
        Sim.View.FusionChanged(this);
    }

    private KSQuorvexAI Carrier
    {
        get
        {
            var unit = this;
            while (unit.isPassenger && Live(unit.mVehicle) is { } vehicle)
                unit = vehicle;
            return unit;
        }
    }

    // A passenger's own passengers get off with him, right after him.
    private void CollectPassengers(List<KSQuorvexAI> into, int? seat)
    {
        for (var i = 0; i < m_Passengers.Count; i++)
        {
            if (seat is { } wanted && m_Passengers[i].Seat != wanted) continue;
            into.Add(m_Passengers[i].Unit);
            m_Passengers[i].Unit.CollectPassengers(into, null);
        }
    }

    private void Release(KSQuorvexAI rider, FVector3 position)
    {
        rider.isPassenger = false;
        Live(rider.mVehicle)?.RemovePassenger(rider);
        rider.PutDown(position);
        Sim.View.Unseated(rider);
        rider.ResumeIn(SearchMoveStateID);
        rider.mVehicle = null;
        rider.SetSubstitute(null);
        rider.CastSkill(0, KSUnitSkill.TRIGGER_UNLOAD_RIDE, direct: false);
        if (IsDead) rider.OnPartnerDeath();
    }

    // Whoever of the passengers goes, the vehicle takes its own damage again.
    private void LeaveVehicle()
    {
        if (Live(mVehicle) is not { } vehicle) return;
        vehicle.RemovePassenger(this);
        vehicle.SetSubstitute(null);
        vehicle.CastSkill(0, KSUnitSkill.TRIGGER_UNLOAD_RIDE, direct: false);
        if (!IsDead) return;
        vehicle.OnPartnerDeath();
        mVehicle = null;
    }

    private void RemovePassenger(KSQuorvexAI rider)
    {
        for (var i = m_Passengers.Count - 1; i >= 0; i--)
            if (m_Passengers[i].Unit == rider)
                m_Passengers.RemoveAt(i);
    }

    private void VisitCompanions<V>(ref V v) where V : struct, IStateVisitor
    {
        v.Value(nameof(isPassenger), isPassenger);
        v.Value(nameof(mVehicle), mVehicle);
        v.Value(nameof(mSubstitute), mSubstitute);
        v.Value(nameof(FusionSPAI), FusionSPAI);
        for (var i = 0; i < m_Passengers.Count; i++)
        {
            v.Value(nameof(m_Passengers), m_Passengers[i].Unit);
            v.Value(nameof(m_Passengers), m_Passengers[i].Seat);
        }
        v.Values(nameof(mLinkAi), mLinkAi);
    }
}
