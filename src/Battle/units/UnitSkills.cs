namespace Quorvex.Battle;

/// <summary>The skills of a unit, by what triggers them.</summary>
public sealed class UnitSkills
{
    private static readonly List<KSUnitSkill> NoSkills = [];

    private readonly KSQuorvexAI unit;

    /// <summary>By trigger code; in each list in the order in which the unit got them.</summary>
    private readonly List<KSUnitSkill>?[] mSkillListMap = new List<KSUnitSkill>?[KSUnitSkill.TRIGGER_CANCEL_LINK_AI + 1];

    internal UnitSkills(KSQuorvexAI unit) => this.unit = unit;

    public KSUnitSkill? GetSkill(int code, int id)
    {
        foreach (var skill in SkillsOf(code))
            if (skill.Def.ID == id)
                return skill;
        return null;
    }

    /// <summary>Gives the unit a skill, once. An id without a skill does nothing.</summary>
    internal void CreateSkill(int id)
    {
        if (unit.Sim.Content.Skill(id) is not { } def || GetSkill(def.TriggerCode, id) is not null) return;
        if (def.SkillType != KSSkill.SKILL_TYPE.UNIT)
        {
            unit.Sim.LogError("[QXAI] Skill type error.");
            return;
        }
        var skill = new KSUnitSkill(def, unit);
        if (skill.TriggerCond is null) return;
        (mSkillListMap[def.TriggerCode] ??= []).Add(skill);
        if (unit.IsInitialFinished) CastInitial(skill);
    }

    internal void RemoveSkill(int code, int id)
    {
        var skills = SkillsOf(code);
        for (var i = skills.Count - 1; i >= 0; i--)
            if (skills[i].Def.ID == id)
                skills.RemoveAt(i);
    }

    /// <summary>Casts the skills of a trigger code.</summary>
    /// <param name="id">One skill, or 0 for all of the code.</param>
    /// <param name="direct">Casts without asking the skill's condition.</param>
    internal void CastSkill(int id, int code, bool direct)
    {
        if (mSkillListMap[code] is not { Count: > 0 } skills) return;
        if (skills.Count == 1)
        {
            CastOne(skills[0], id, code, direct);
            return;
        }
        using var copy = unit.Sim.Pools.Skills.Copy(skills);
        for (var i = 0; i < copy.Count; i++)
            CastOne(copy[i], id, code, direct);
    }

    internal void FieldTrigger() => CastSkill(0, KSUnitSkill.TRIGGER_FIELD, direct: false);

    internal void CastInitialSkills()
    {
        using var copy = unit.Sim.Pools.Skills.Copy(SkillsOf(KSUnitSkill.TRIGGER_CD));
        for (var i = 0; i < copy.Count; i++)
            CastInitial(copy[i]);
    }

    internal void Visit<V>(ref V v) where V : struct, IStateVisitor
    {
        for (var code = 0; code < mSkillListMap.Length; code++)
        {
            if (mSkillListMap[code] is not { } skills) continue;
            for (var i = 0; i < skills.Count; i++)
            {
                v.Begin("Skill", code);
                skills[i].Visit(ref v);
                v.End();
            }
        }
    }

    private void CastOne(KSUnitSkill skill, int id, int code, bool direct)
    {
        if (id != 0 && skill.Def.ID != id) return;
        skill.targetPos = code == KSUnitSkill.TRIGGER_ATTACK && Live(unit.Target) is { } target ? target.Position : unit.Position;
        if (!direct)
        {
            skill.CheckConditionThenCast();
            return;
        }
        skill.Cast();
        if (code == KSUnitSkill.TRIGGER_ATTACK) unit.Buffs.CastSkillAttack();
    }

    // A skill on a cool-down without a first wait fires as soon as the unit has it.
    private void CastInitial(KSUnitSkill skill)
    {
        if (skill.Def.TriggerCode != KSUnitSkill.TRIGGER_CD || skill.Def.TiggerCond2.Text != "0") return;
        skill.targetPos = unit.Position;
        skill.CheckConditionThenCast();
    }

    private List<KSUnitSkill> SkillsOf(int code) => (uint)code < mSkillListMap.Length ? mSkillListMap[code] ?? NoSkills : NoSkills;
}
