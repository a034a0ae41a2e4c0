namespace Quorvex.Content;

/// <summary>
/// Skills, effects and buffs have parameters whose meaning depends on their kind. Where one holds the number of a record, it
/// is read like any other reference.
/// </summary>
internal static class Parameters
{
    private static readonly (string Category, string When, string Fields, string Target)[] References =
    [
        ("Effect", "EffectType=BUFF", "EffectCond1 EffectCond3 EffectCond5", "Buff"),
        ("Effect", "EffectType=RECYCLE_BUFF", "EffectCond1 EffectCond3 EffectCond5", "Buff"),
        ("Effect", "EffectType=SUMMON", "EffectCond1", "Unit"),
        ("Effect", "EffectType=FUSION_CORE_SUMMON", "EffectCond1", "Unit"),
        ("Effect", "EffectType=TRIGGER_SKILL", "EffectCond1 EffectCond3 EffectCond5", "Skill"),
        ("Effect", "EffectType=RIDE", "EffectCond1 EffectCond2 EffectCond3 EffectCond4 EffectCond5 EffectCond6", "Skill"),
        ("Effect", "EffectType=LINK_AI", "EffectCond1 EffectCond2 EffectCond3 EffectCond4 EffectCond5 EffectCond6", "Skill"),
        ("Effect", "EffectType=CREATE_SKILL", "EffectCond1 EffectCond2 EffectCond3 EffectCond4 EffectCond5 EffectCond6 EffectCond7", "Skill"),
        ("Effect", "EffectType=REMOVE_SKILL", "EffectCond1 EffectCond2 EffectCond3 EffectCond4 EffectCond5 EffectCond6 EffectCond7", "Skill"),
        ("Skill", "ScopeType=AREA ScopeCond4=5", "ScopeCond5", "Buff"), // only those with the buff
        ("Skill", "ScopeType=RIDE", "ScopeCond2 ScopeCond3", "Buff"),
        ("Skill", "ScopeType=TWO_GROUP", "ScopeCond2 ScopeCond4", "Buff"),
        ("Skill", "SkillType=UNIT TiggerCond1=4", "TiggerCond7", "SkillScopeExcluded"), // somebody near
        ("Skill", "SkillType=UNIT TiggerCond1=4 TiggerCond4=0", "TiggerCond5", "Buff"),
        ("Skill", "SkillType=CARD TiggerCond1=1", "TiggerCond7", "SkillScopeExcluded"),
        ("Skill", "SkillType=CARD TiggerCond1=1 TiggerCond4=0", "TiggerCond5", "Buff"),
        ("Buff", "BuffEffect=IMMUNITY BuffCond1=3", "BuffCond2", "Buff"),
        ("Buff", "BuffEffect=BUFF_SKILL", "BuffCond1", "Skill"),
        ("Buff", "BuffEffect=NEAR_TO_FAR", "BuffCond2", "Skill"),
    ];

    /// <summary>The field as it is to be read in this record.</summary>
    public static SchemaField Of(Catalogue catalogue, string category, Node record, SchemaField field)
    {
        foreach (var (owner, when, fields, target) in References)
            if (owner == category && fields.Split(' ').Contains(field.Name) && when.Split(' ').All(condition => Holds(catalogue, category, record, condition)))
                return new(field.Name, field.Type, target, "id", field.Default, field.Line);
        return field;
    }

    private static bool Holds(Catalogue catalogue, string category, Node record, string condition)
    {
        var (name, wanted) = (condition.Split('=')[0], condition.Split('=')[1]);
        if (!catalogue.FieldsOf(category).TryGetValue(name, out var field)) return false;
        var value = record.Find(name)?.Text ?? field.Default.ToString();
        return value == wanted
            || (catalogue.CodesOf(field)?.TryGetValue(wanted, out var code) == true && Content.References.TryNumber(value!, out var number) && number == code);
    }
}
