namespace Quorvex.Battle;

/// <summary>Makes the exclusion rules of the records. A list that leads back to itself is cut there.</summary>
internal static class KSScopeExcludedDataCenter
{
    public static IReadOnlyDictionary<int, KSScopeExcluded> Build(IEnumerable<AutoGen.SkillScopeExcluded> records, IBattleLog log)
    {
        var rules = new Dictionary<int, KSScopeExcluded>();
        foreach (var record in records)
            throw new NotImplementedException($"A content {record.ID} {log}");
        return rules;
    }
}
