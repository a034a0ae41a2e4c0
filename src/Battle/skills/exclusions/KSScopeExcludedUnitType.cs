namespace Quorvex.Battle;

/// <summary>Keeps out units of some types.</summary>
public sealed class KSScopeExcludedUnitType(IReadOnlyList<int> typeList) : KSScopeExcluded
{
    public override bool CheckExcluded(KSQuorvexAI unit) => throw new NotImplementedException($"A content {typeList}");
}
