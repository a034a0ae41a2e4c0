using System.Globalization;
using Quorvex.Battle;

namespace Quorvex.Content;

/// <summary>
/// Whatever happens in a battle is seen. The part that shows it names the skills and buffs; an empty entry tells that
/// there is nothing to see.
/// </summary>
internal sealed class EffectRules(RecordSet records, BattleContent battle, MistakeList mistakes)
{
    private const string Part = "BattleEffects", PartFile = $"parts/battle/{Part}.xml";

    private readonly HashSet<int> strikes = [.. battle.Units.Values.Select(unit => unit.HitSkill)];

    public void Check(TemplateSources templates)
    {
        if (templates.Make(Part, new Place(PartFile, 1)) is not { } root) return;
        var shown = new HashSet<int>();
        foreach (var entry in root.Children)
            if (entry.Find("name") is { } name && int.TryParse(name.Value, NumberStyles.None, CultureInfo.InvariantCulture, out var id) && !shown.Add(id))
                mistakes.Add(new Place(entry.Place.File, entry.Place.Line), "there is already an entry with this number");
        foreach (var skill in battle.Skills.Values)
            if (!shown.Contains(skill.ID) && !ShowsItself(skill)) Miss(AutoGen.Skill.Category, skill.ID);
        foreach (var buff in battle.Buffs.Values)
            if (!shown.Contains(buff.ID) && buff.BuffEffect != KSQXBuff.BUFF_EFFECT.NONE) Miss(AutoGen.Buff.Category, buff.ID);
    }

    /// <summary>By what flies, by the blow of a unit, or by the buffs that it binds.</summary>
    private bool ShowsItself(SkillDef skill) =>
        skill.ProjectileID != 0 || strikes.Contains(skill.ID)
        || skill.SkillType == KSSkill.SKILL_TYPE.UNIT
        && skill.EffectIDs.All(id => battle.Effect(id) is not { } effect || effect.EffectType == KSEffect.EFFECT_TYPE.BUFF);

    private void Miss(string category, int id)
    {
        if (records.Find(new CoreID(category, id)) is { } record)
            mistakes.Add(record.Place, $"nothing is seen of the {category} {record.Name}: give it an entry in {PartFile}, an empty one if that is right");
    }
}
