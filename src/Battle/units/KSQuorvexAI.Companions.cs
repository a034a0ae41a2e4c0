namespace Quorvex.Battle;

/// <summary>Vehicles and passengers, links, substitutes, and the partner of a fusion.</summary>
public sealed partial class KSQuorvexAI
{
    private readonly KSQuorvexAI?[] _seats = [];
    private readonly List<KSQuorvexAI> mLinkAi = [];

    public bool isPassenger { get; private set; }

    /// <summary>The unit it rides in.</summary>
    public KSQuorvexAI? mVehicle { get; internal set; }

    /// <summary>Its own passengers by seat.</summary>
    public IReadOnlyList<KSQuorvexAI?> MountPoints => _seats;

    /// <summary>The unit that takes this one's damage.</summary>
    public KSQuorvexAI? mSubstitute { get; private set; }

    /// <summary>The unit whose shields fill this one's fusion bar.</summary>
    public KSQuorvexAI? FusionSPAI { get; private set; }
    public IReadOnlyList<KSQuorvexAI> LinkAi => mLinkAi;

    /// <summary>The radius of its body, or that of whatever carries it.</summary>
    public FInt32 MaxColliderEdge => Carrier.Def.Template.Radius;

    /// <summary>Where its projectiles start.</summary>
    public FVector3 ProjectPoint => Carrier.Position;

    /// <summary>Where units that it summons appear.</summary>
    public FVector3 SummonPoint => throw new NotImplementedException("E units");

    internal void SetIsPassenger(bool value) => throw new NotImplementedException("E units");

    /// <summary>Takes a passenger into a seat; a ride that would carry itself does nothing.</summary>
    internal void Seat(KSQuorvexAI rider, int seat) => throw new NotImplementedException("E units");

    /// <summary>Lets every passenger go around a point, or the unit's own position.</summary>
    internal void UnloadPassenger(FVector3? centre = null) => throw new NotImplementedException("E units");

    internal void SetSubstitute(KSQuorvexAI? substitute) => throw new NotImplementedException("E units");

    /// <summary>Links two units with each other.</summary>
    internal void Link(KSQuorvexAI other) => throw new NotImplementedException("E units");

    /// <summary>Lets every linked unit go, around a point if one is given.</summary>
    internal void UnloadLinkAI(FVector3? centre = null) => throw new NotImplementedException("E units");

    internal void OnPartnerDeath() => CastSkill(0, KSUnitSkill.TRIGGER_PARTNER_DEATH, direct: false);
    internal void OnLinkAiDeath() => CastSkill(0, KSUnitSkill.TRIGGER_LINK_AI_DEATH, direct: false);

    internal void SetFusionSPAI(KSQuorvexAI? partner) => throw new NotImplementedException("E units");
    internal void UpdateFusionSP() => throw new NotImplementedException("E units");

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

    private void VisitCompanions<V>(ref V v) where V : struct, IStateVisitor
    {
        v.Value(nameof(isPassenger), isPassenger);
        v.Value(nameof(mVehicle), mVehicle);
        v.Value(nameof(mSubstitute), mSubstitute);
        v.Value(nameof(FusionSPAI), FusionSPAI);
        foreach (var rider in _seats)
            v.Value(nameof(MountPoints), rider);
        v.Values(nameof(mLinkAi), mLinkAi);
    }
}
