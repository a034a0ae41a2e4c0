/*
 * Decides whether the text parameters of a skill, effect or buff can be read as numbers where its
 * type needs them. ContentReader calls Mistake for each definition: null means that it may be
 * used, and any text is logged and makes the record count as missing. A Check collects the result
 * and keeps only the first mistake, so the order of the calls decides which one is reported.
 * Whether a number has a meaning is left to KnownValues, which sees only records that passed here.
 */
using System.Runtime.CompilerServices;

namespace Quorvex.Battle;

/// <summary>
/// Knows which text parameters must hold a number, by the kind of their record, and finds the first that does not. An empty
/// one means 0.
/// </summary>
internal static class NumberFields
{
    public static string? Mistake(SkillDef skill)
    {
        var check = new Check();
        check.Whole(skill.ExcludedCondID);
        CheckTrigger(ref check, skill);
        CheckScope(ref check, skill);
        return check.Mistake;
    }

    public static string? Mistake(EffectDef effect)
    {
        var check = new Check();
        // Types without a case pass unchecked. DAMAGE is one: a wrong text there is reported by
        // KnownValues, but the effect stays in the content.
        switch (effect.EffectType)
        {
            case KSEffect.EFFECT_TYPE.SUMMON:
                check.Whole(effect.EffectCond1);
                check.Whole(effect.EffectCond2);
                check.Byte(effect.EffectCond3);
                check.Byte(effect.EffectCond4);
                check.Byte(effect.EffectCond5);
                check.Decimal(effect.EffectCond6);
                break;
            case KSEffect.EFFECT_TYPE.FUSION_CORE_SUMMON:
                check.Whole(effect.EffectCond1);
                break;
            case KSEffect.EFFECT_TYPE.CANCEL_LINK:
                check.Byte(effect.EffectCond1);
                break;
            case KSEffect.EFFECT_TYPE.DRIFT:
                check.Decimal(effect.EffectCond1);
                check.Decimal(effect.EffectCond2);
                check.Decimal(effect.EffectCond3);
                break;
            case KSEffect.EFFECT_TYPE.BUFF or KSEffect.EFFECT_TYPE.RIDE or KSEffect.EFFECT_TYPE.CREATE_SKILL or KSEffect.EFFECT_TYPE.REMOVE_SKILL:
                check.Whole(effect.EffectCond1);
                check.Whole(effect.EffectCond2);
                check.Whole(effect.EffectCond3);
                check.Whole(effect.EffectCond4);
                check.Whole(effect.EffectCond5);
                check.Whole(effect.EffectCond6);
                // In the other two, CREATE_SKILL and REMOVE_SKILL, the seventh parameter must be a
                // whole number too.
                if (effect.EffectType is not (KSEffect.EFFECT_TYPE.BUFF or KSEffect.EFFECT_TYPE.RIDE)) check.Whole(effect.EffectCond7);
                break;
        }
        return check.Mistake;
    }

    public static string? Mistake(BuffDef buff)
    {
        const int CustomDebuff = 3;
        var check = new Check();
        switch (buff.BuffEffect)
        {
            // The condition belongs to this label alone. An immunity with another number in
            // BuffCond1 matches no case and is not checked, while NEAR_TO_FAR always needs
            // BuffCond2.
            case KSQXBuff.BUFF_EFFECT.IMMUNITY when buff.BuffCond1.Int == CustomDebuff:
            case KSQXBuff.BUFF_EFFECT.NEAR_TO_FAR:
                check.Whole(buff.BuffCond2);
                break;
            case KSQXBuff.BUFF_EFFECT.BUFF_SKILL or KSQXBuff.BUFF_EFFECT.WEIGHT:
                check.Whole(buff.BuffCond1);
                break;
        }
        return check.Mistake;
    }

    private static void CheckTrigger(ref Check check, SkillDef skill)
    {
        // The trigger of a unit skill must fit into a byte, so 300 is a mistake there but passes
        // for a card skill.
        if (skill.SkillType == KSSkill.SKILL_TYPE.UNIT) check.Byte(skill.TiggerCond1);
        else if (skill.SkillType == KSSkill.SKILL_TYPE.CARD) check.Whole(skill.TiggerCond1);

        if (skill is { SkillType: KSSkill.SKILL_TYPE.UNIT, TriggerCode: KSUnitSkill.TRIGGER_KILLED }) check.Whole(skill.TiggerCond2);
        // Everything below concerns area triggers only, in unit and card skills alike.
        if (skill is not ({ SkillType: KSSkill.SKILL_TYPE.UNIT, TriggerCode: KSUnitSkill.TRIGGER_AREA_CHECK }
            or { SkillType: KSSkill.SKILL_TYPE.CARD, TriggerCode: (int)KSCardSkill.TRIGGER.AREA_CHECK })) return;
        check.Decimal(skill.TiggerCond2);
        check.Whole(skill.TiggerCond4);
        check.Whole(skill.TiggerCond5);
        // The sixth parameter matters only when the fourth is 0. If the fourth is not a number at
        // all, its mistake has already been kept, so this line cannot change the result.
        if (skill.TiggerCond4.Int == 0) check.Whole(skill.TiggerCond6);
    }

    // The first parameter of most scopes is a side, which may be anything.
    private static void CheckScope(ref Check check, SkillDef skill)
    {
        // A scope without a case passes. A number that passes may still be unknown: ScopeCond4 of
        // DIRECTION may be 7 here, but KnownValues reports all but 0 and 1.
        switch (skill.ScopeType)
        {
            case KSSkill.SKILL_SCOPE.AREA:
                check.Byte(skill.ScopeCond2);
                check.Decimal(skill.ScopeCond3);
                check.Whole(skill.ScopeCond4);
                check.Whole(skill.ScopeCond5);
                check.Whole(skill.ScopeCond6);
                break;
            case KSSkill.SKILL_SCOPE.RANDOM_POS:
                check.Byte(skill.ScopeCond1);
                check.Decimal(skill.ScopeCond2);
                break;
            case KSSkill.SKILL_SCOPE.DIRECTION:
                check.Decimal(skill.ScopeCond2);
                check.Decimal(skill.ScopeCond3);
                check.Whole(skill.ScopeCond4);
                check.Decimal(skill.ScopeCond5);
                break;
            case KSSkill.SKILL_SCOPE.CATAPULT:
                check.Whole(skill.ScopeCond2);
                check.Decimal(skill.ScopeCond3);
                check.Whole(skill.ScopeCond4);
                break;
            case KSSkill.SKILL_SCOPE.SPECIFIC:
                check.Byte(skill.ScopeCond2);
                check.Byte(skill.ScopeCond3);
                check.Whole(skill.ScopeCond4);
                break;
            // The fourth and fifth parameters of RIDE are left to KnownValues, which reports them
            // without removing the skill.
            case KSSkill.SKILL_SCOPE.RIDE:
                check.Decimal(skill.ScopeCond1);
                check.Whole(skill.ScopeCond2);
                check.Whole(skill.ScopeCond3);
                break;
            case KSSkill.SKILL_SCOPE.TWO_GROUP:
                check.Decimal(skill.ScopeCond1);
                check.Whole(skill.ScopeCond2);
                check.Whole(skill.ScopeCond3);
                check.Whole(skill.ScopeCond4);
                check.Whole(skill.ScopeCond5);
                break;
        }
    }

    /// <summary>
    /// A struct that changes as it is used, so helpers must take it by ref: a mistake found in a
    /// copy would be lost, and the record would pass.
    /// </summary>
    private struct Check
    {
        public string? Mistake { get; private set; }

        /// <summary>
        /// The compiler fills in field with the caller's expression, such as skill.ScopeCond2, from
        /// which Must takes the name after the dot. Callers should therefore pass the property
        /// directly and not a local copy.
        /// </summary>
        public void Whole(TextValue value, [CallerArgumentExpression(nameof(value))] string field = "") =>
            Must(value.IsInt, value, "a whole number", field);

        public void Byte(TextValue value, [CallerArgumentExpression(nameof(value))] string field = "") =>
            Must(value.IsByte, value, "a whole number from 0 to 255", field);

        public void Decimal(TextValue value, [CallerArgumentExpression(nameof(value))] string field = "") =>
            Must(value.IsDecimal, value, "a number", field);

        private void Must(bool isFine, TextValue value, string wanted, string field)
        {
            // Empty text passes for all three kinds, and ??= keeps an earlier mistake. For "x1" in
            // skill.ScopeCond3 of an AREA the result is: needs a number in ScopeCond3, not "x1".
            // Defs puts the ID of the record in front.
            if (!isFine && value.Text.Length > 0) Mistake ??= $"needs {wanted} in {field[(field.IndexOf('.') + 1)..]}, not \"{value.Text}\"";
        }
    }
}
