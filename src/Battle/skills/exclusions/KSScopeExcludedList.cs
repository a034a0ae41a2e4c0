namespace Quorvex.Battle;

/// <summary>Keeps out whom any of its rules keeps out.</summary>
public sealed class KSScopeExcludedList(IReadOnlyList<KSScopeExcluded> list) : KSScopeExcluded
{
    public override bool CheckExcluded(KSQuorvexAI unit) => throw new NotImplementedException($"A content {list}");
}
