namespace Quorvex.Battle;

/// <summary>Makes the exclusion rules of the records. A list that leads back to itself is cut there.</summary>
internal sealed class KSScopeExcludedDataCenter
{
    private readonly Dictionary<int, AutoGen.SkillScopeExcluded> records;
    private readonly Dictionary<int, KSScopeExcluded?> rules = [];
    private readonly IBattleLog log;

    private KSScopeExcludedDataCenter(IEnumerable<AutoGen.SkillScopeExcluded> records, IBattleLog log)
    {
        this.records = records.ToDictionary(record => record.SerialNumber);
        this.log = log;
    }

    public static IReadOnlyDictionary<int, KSScopeExcluded> Build(IEnumerable<AutoGen.SkillScopeExcluded> records, IBattleLog log)
    {
        var center = new KSScopeExcludedDataCenter(records, log);
        return center.records.Keys
            .Select(id => (id, Rule: center.CreateSkillScopeExcluded(id)))
            .Where(entry => entry.Rule is not null)
            .ToDictionary(entry => entry.id, entry => entry.Rule!);
    }

    private KSScopeExcluded? CreateSkillScopeExcluded(int id)
    {
        if (rules.TryGetValue(id, out var known)) return known;
        rules[id] = null; // what a rule finds if it leads back here
        return rules[id] = Create(id);
    }

    private KSScopeExcluded? Create(int id)
    {
        if (!records.TryGetValue(id, out var record))
        {
            log.Write($"[KSScopeExcludedDataCenter] CreateSkillScopeExcluded[{id}] Miss...");
            return null;
        }
        int[] values = [.. QXBattleData.SplitID(record.ExcludedPara1).Where(value => value != 0)];
        switch ((KSScopeExcluded.Type)record.ExcludedType)
        {
            case KSScopeExcluded.Type.NONE: return null;
            case KSScopeExcluded.Type.UNIT_TYPE: return new KSScopeExcludedUnitType(values);
            case KSScopeExcluded.Type.BUFF: return new KSScopeExcludedBuff(values);
            case KSScopeExcluded.Type.LIST: return new KSScopeExcludedList([.. values.Select(CreateSkillScopeExcluded).OfType<KSScopeExcluded>()]);
            default:
                log.Write($"[KSScopeExcludedDataCenter] CreateSkillScopeExcluded[{id}] Type Miss...");
                return null;
        }
    }
}
