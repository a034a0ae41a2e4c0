namespace Quorvex.Battle;

/// <summary>A vehicle and its passengers.</summary>
public sealed class KSSkillRideScope : KSSkillScope
{
    public KSQuorvexAI? Vehicle { get; private set; }

    /// <summary>By seat of the vehicle.</summary>
    public List<KSQuorvexAI> Passengers { get; } = [];

    internal override void Visit<V>(ref V v)
    {
        base.Visit(ref v);
        v.Value(nameof(Vehicle), Vehicle);
        v.Values(nameof(Passengers), Passengers);
    }

    internal override bool DoScope() => throw new NotImplementedException("G skills");
}
