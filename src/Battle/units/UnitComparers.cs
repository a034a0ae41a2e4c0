namespace Quorvex.Battle;

/// <summary>Orders of units for <see cref="StableSort"/>. Equal keys are equal; the sort decides what becomes of them.</summary>
public readonly struct QXHPComparer(bool highestFirst) : IComparer<KSQuorvexAI>
{
    public int Compare(KSQuorvexAI? a, KSQuorvexAI? b) =>
        highestFirst ? b!.HP.m_Current.CompareTo(a!.HP.m_Current) : a!.HP.m_Current.CompareTo(b!.HP.m_Current);
}

/// <summary>The greatest threat first.</summary>
public readonly struct QXThreatComparer : IComparer<KSQuorvexAI>
{
    public int Compare(KSQuorvexAI? a, KSQuorvexAI? b) => b!.Def.Threat.CompareTo(a!.Def.Threat);
}

public readonly struct QXDistanceComparer(FVector3 point, bool nearestFirst) : IComparer<KSQuorvexAI>
{
    public int Compare(KSQuorvexAI? a, KSQuorvexAI? b)
    {
        var order = FVector3.DistanceSqu(a!.Position, point).CompareTo(FVector3.DistanceSqu(b!.Position, point));
        return nearestFirst ? order : -order;
    }
}
