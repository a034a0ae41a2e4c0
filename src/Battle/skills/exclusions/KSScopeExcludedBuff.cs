namespace Quorvex.Battle;

/// <summary>Keeps out units that carry one of some buffs.</summary>
public sealed class KSScopeExcludedBuff(IReadOnlyList<int> buffIDList) : KSScopeExcluded
{
    public override bool CheckExcluded(KSQuorvexAI unit) => throw new NotImplementedException($"A content {buffIDList}");
}
