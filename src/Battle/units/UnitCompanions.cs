namespace Quorvex.Battle;

/// <summary>Whom a unit is tied to: vehicle and passengers, links, its substitute, and the partner of a fusion.</summary>
public sealed class UnitCompanions
{
    private readonly KSQuorvexAI unit;
    private readonly List<Passenger> m_Passengers = [];
    private readonly List<KSQuorvexAI> mLinkAi = [];

    internal UnitCompanions(KSQuorvexAI unit) => this.unit = unit;

    /// <summary>A unit on board, and its seat.</summary>
    public readonly record struct Passenger(KSQuorvexAI Unit, int Seat);

    public bool isPassenger { get; private set; }

    /// <summary>The unit it rides in.</summary>
    public KSQuorvexAI? mVehicle { get; private set; }

    /// <summary>How many seats it has. A second ride may fill them again.</summary>
    public int MountPoints => unit.Def.Template.MountPoints;
    public IReadOnlyList<Passenger> Passengers => m_Passengers;

    /// <summary>The unit that takes this one's damage.</summary>
    public KSQuorvexAI? mSubstitute { get; private set; }

    /// <summary>The unit whose shields fill this one's fusion bar.</summary>
    public KSQuorvexAI? FusionSPAI { get; private set; }
    public IReadOnlyList<KSQuorvexAI> LinkAi => mLinkAi;

    /// <summary>Whatever carries it, or the unit itself.</summary>
    internal KSQuorvexAI Carrier
    {
        get
        {
            var carrier = unit;
            while (carrier.Companions is { isPassenger: true } tie && Live(tie.mVehicle) is { } vehicle)
                carrier = vehicle;
            return carrier;
        }
    }

    /// <summary>Whether a unit may get on: a living one that rides nowhere else, and does not carry this one itself.</summary>
    internal bool CanSeat(KSQuorvexAI rider)
    {
        if (rider.IsDeadOrWillDestroy || rider.Companions.isPassenger) return false;
        for (var carrier = unit; carrier is not null; carrier = Live(carrier.Companions.mVehicle))
            if (carrier == rider)
                return false;
        return true;
    }

    /// <summary>Takes a passenger into a seat. Ask <see cref="CanSeat"/> before.</summary>
    internal void Seat(KSQuorvexAI rider, int seat)
    {
        rider.Companions.isPassenger = true;
        rider.Companions.mVehicle = unit;
        m_Passengers.Add(new(rider, seat));
        unit.Sim.View.Seated(rider, unit, seat);
    }

    /// <summary>Lets every passenger go around a point, or the unit's own position. Seat by seat: those of one seat share a place.</summary>
    internal void UnloadPassenger(FVector3? centre = null)
    {
        if (m_Passengers.Count == 0) return;
        using var riders = unit.Sim.Pools.Units.Rent();
        for (var seat = 0; seat < MountPoints; seat++)
        {
            riders.Clear();
            CollectPassengers(riders, seat);
            for (var i = 0; i < riders.Count; i++)
                if (riders[i] is { IsDeadOrWillDestroy: false, Companions.isPassenger: true } rider)
                    Release(rider, KSAIFormation.GetPosition(centre ?? unit.Position, MountPoints, seat, rider.Side));
        }
    }

    /// <summary>Gets off as it leaves the battle. Whoever of the passengers goes, the vehicle takes its own damage again.</summary>
    internal void LeaveVehicle()
    {
        if (Live(mVehicle) is not { } vehicle) return;
        vehicle.Companions.RemovePassenger(unit);
        vehicle.Companions.SetSubstitute(null);
        vehicle.Skills.CastSkill(0, KSUnitSkill.TRIGGER_UNLOAD_RIDE, direct: false);
        if (!unit.IsDead) return;
        OnPartnerDeath(vehicle);
        mVehicle = null;
    }

    internal void SetSubstitute(KSQuorvexAI? substitute)
    {
        mSubstitute = substitute;
        unit.Sim.View.SubstituteChanged(unit);
    }

    internal void SetFusionSPAI(KSQuorvexAI? partner)
    {
        FusionSPAI = partner;
        unit.Sim.View.FusionChanged(unit);
    }

    /// <summary>Adds a unit to this one's links; the other side of the link is made the same way. Nobody is linked to himself.</summary>
    internal void Link(KSQuorvexAI other)
    {
        if (other != unit) mLinkAi.Add(other);
    }

    /// <summary>Lets every linked unit go, around a point if one is given.</summary>
    internal void UnloadLinkAI(FVector3? centre = null)
    {
        if (mLinkAi.Count == 0) return;
        using var links = unit.Sim.Pools.Units.Copy(mLinkAi);
        for (var i = 0; i < links.Count; i++)
        {
            if (Live(links[i]) is not { IsDeadOrWillDestroy: false } other) continue;
            if (unit.IsDead) other.Skills.CastSkill(0, KSUnitSkill.TRIGGER_LINK_AI_DEATH, direct: false);
            while (other.Companions.mLinkAi.Remove(unit)) { }
            if (centre is { } middle) other.PutDown(KSAIFormation.GetPosition(middle, links.Count, i, other.Side));
            other.ResumeIn(other.m_StandardStateID);
            other.Skills.CastSkill(0, KSUnitSkill.TRIGGER_CANCEL_LINK_AI, direct: false);
        }
        mLinkAi.Clear();
    }

    internal void Visit<V>(ref V v) where V : struct, IStateVisitor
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

    private static void OnPartnerDeath(KSQuorvexAI partner) => partner.Skills.CastSkill(0, KSUnitSkill.TRIGGER_PARTNER_DEATH, direct: false);

    // A passenger's own passengers get off with him, right after him.
    private void CollectPassengers(List<KSQuorvexAI> into, int? seat)
    {
        for (var i = 0; i < m_Passengers.Count; i++)
        {
            if (seat is { } wanted && m_Passengers[i].Seat != wanted) continue;
            into.Add(m_Passengers[i].Unit);
            m_Passengers[i].Unit.Companions.CollectPassengers(into, null);
        }
    }

    private void Release(KSQuorvexAI rider, FVector3 position)
    {
        var tie = rider.Companions;
        tie.isPassenger = false;
        Live(tie.mVehicle)?.Companions.RemovePassenger(rider);
        rider.PutDown(position);
        unit.Sim.View.Unseated(rider);
        rider.m_StandardStateID = KSQuorvexAI.SearchMoveStateID;
        rider.ResumeIn(KSQuorvexAI.SearchMoveStateID);
        tie.mVehicle = null;
        tie.SetSubstitute(null);
        rider.Skills.CastSkill(0, KSUnitSkill.TRIGGER_UNLOAD_RIDE, direct: false);
        if (unit.IsDead) OnPartnerDeath(rider);
    }

    private void RemovePassenger(KSQuorvexAI rider)
    {
        for (var i = m_Passengers.Count - 1; i >= 0; i--)
            if (m_Passengers[i].Unit == rider)
                m_Passengers.RemoveAt(i);
    }
}
