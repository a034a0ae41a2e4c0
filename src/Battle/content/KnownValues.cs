/*
 * Compares parameters of skills, effects and buffs with the numbers that their rules have names
 * for, and logs those without one. Check goes through the content and picks a method by kind of
 * record; each of these chooses the parameters by type and hands them to OneOf, or to Given where
 * an empty text is not allowed. Both end in Tell, which writes the message. Nothing is changed or
 * removed, and one record may cause several messages. The private enums serve only as lists of
 * names and numbers for these checks.
 */
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Quorvex.Battle;

/// <summary>
/// Finds parameters with a number that their rule does not know: the ability would silently do nothing. What is known are the
/// names by which the rules themselves read the numbers.
/// </summary>
internal sealed class KnownValues(IBattleLog log)
{
    private enum Switch { OFF, ON }

    /// <summary>
    /// With a single member, every other number is reported.
    /// </summary>
    private enum Resource { CRYSTALS = KSBattleResourceEffect.Crystals }

    private enum CoolDown { RACE_CARD = KSRaceSkillCDEffect.RaceCard }

    private enum Growth { FIXED, GROWING }

    private enum Form { VALUE, PERCENT, VALUE_BY_LEVEL }

    private enum Sight { SEEN, SEEN_TOO, HIDDEN }

    /// <summary>
    /// The numbers come from the constants of BuffCancelDef, so the list follows them if they
    /// change. A new way to cancel needs a member here, or buffs that use it are reported.
    /// </summary>
    private enum Cancel { NONE, ATTACKS = BuffCancelDef.ByAttacks, HITS = BuffCancelDef.ByHits, STATE = BuffCancelDef.ByState }

    private enum State { NONE, PUSHED, FROZEN }

    /// <summary>
    /// Takes every public constant of KSUnitSkill for a trigger. Each must be an int: the cast
    /// unboxes, and another type would throw when this class is first used.
    /// </summary>
    private static readonly (string Name, int Number)[] UnitTriggers =
        [.. typeof(KSUnitSkill).GetFields().Where(field => field.IsLiteral).Select(field => (field.Name, (int)field.GetRawConstantValue()!))];

    /// <summary>
    /// A summon must name a place, so POS_NONE is reported there, while CANCEL_LINK accepts it as
    /// well.
    /// </summary>
    private static readonly (string Name, int Number)[] SummonPlaces =
        [.. Names<KSSummonEffect.SUMMON_POS_TYPE>.All.Where(place => place.Number != (int)KSSummonEffect.SUMMON_POS_TYPE.POS_NONE)];

    public void Check(BattleContent content)
    {
        foreach (var skill in content.Skills.Values)
        {
            // Skills of any other type have no trigger to check here, but their scope is still
            // checked.
            if (skill.SkillType == KSSkill.SKILL_TYPE.UNIT) CheckUnitTrigger(skill);
            else if (skill.SkillType == KSSkill.SKILL_TYPE.CARD) CheckCardTrigger(skill);
            CheckScope(skill);
        }
        foreach (var effect in content.Effects.Values)
            CheckEffect(effect);
        foreach (var buff in content.Buffs.Values)
        {
            CheckBuff(buff);
            foreach (var cancel in buff.Cancels)
                CheckCancel(buff, cancel);
        }
    }

    private void CheckUnitTrigger(SkillDef skill)
    {
        // First the trigger itself, then the parameters that depend on it. An unknown trigger gets
        // one message and matches no case below.
        OneOf(UnitTriggers, skill, skill.TiggerCond1);
        switch (skill.TriggerCode)
        {
            case KSUnitSkill.TRIGGER_CD or KSUnitSkill.TRIGGER_MOVE or KSUnitSkill.TRIGGER_KILL:
                OneOf<KSCDSkillCond.LAUNCH_TYPE>(skill, skill.TiggerCond3);
                OneOf<KSSkillScope.TARGET_SIDE_TYPE>(skill, skill.TiggerCond5);
                break;
            case KSUnitSkill.TRIGGER_KILLED:
                OneOf<Switch>(skill, skill.TiggerCond2);
                break;
            case KSUnitSkill.TRIGGER_AREA_CHECK:
                CheckAreaTrigger(skill);
                break;
        }
    }

    private void CheckCardTrigger(SkillDef skill)
    {
        OneOf<KSCardSkill.TRIGGER>(skill, skill.TiggerCond1);
        if (skill.TriggerCode == (int)KSCardSkill.TRIGGER.AREA_CHECK) CheckAreaTrigger(skill);
    }

    /// <summary>
    /// Shared by unit and card skills, whose area triggers keep the side and the way of counting in
    /// the same parameters.
    /// </summary>
    private void CheckAreaTrigger(SkillDef skill)
    {
        OneOf<KSSkillScope.TARGET_SIDE_TYPE>(skill, skill.TiggerCond3);
        OneOf<KSAreaCheckSkillCond.COUNTED>(skill, skill.TiggerCond4);
    }

    private void CheckScope(SkillDef skill)
    {
        // These scopes have a side as their first parameter. RANDOM_POS has a centre there
        // instead, checked below, and RIDE a decimal number, which NumberFields checks.
        if (skill.ScopeType is KSSkill.SKILL_SCOPE.BATTLE_RESOURCE or KSSkill.SKILL_SCOPE.SPECIFIC or KSSkill.SKILL_SCOPE.DIRECTION
            or KSSkill.SKILL_SCOPE.AREA or KSSkill.SKILL_SCOPE.CATAPULT or KSSkill.SKILL_SCOPE.DEVIL)
            OneOf<KSSkillScope.TARGET_SIDE_TYPE>(skill, skill.ScopeCond1);
        switch (skill.ScopeType)
        {
            case KSSkill.SKILL_SCOPE.SPECIFIC:
                OneOf<KSSkillCardScope.CARDS>(skill, skill.ScopeCond2);
                OneOf<Switch>(skill, skill.ScopeCond3);
                break;
            case KSSkill.SKILL_SCOPE.AREA:
                OneOf<KSSkillScope.CENTRE>(skill, skill.ScopeCond2);
                OneOf<KSSkillRangeScope.CHOICE>(skill, skill.ScopeCond4);
                break;
            case KSSkill.SKILL_SCOPE.DIRECTION or KSSkill.SKILL_SCOPE.CATAPULT:
                OneOf<Switch>(skill, skill.ScopeCond4);
                break;
            case KSSkill.SKILL_SCOPE.RIDE:
                // NumberFields does not look at these two for RIDE, so a text that is no number is
                // found only here, and the skill stays in use.
                OneOf<Switch>(skill, skill.ScopeCond4);
                OneOf<Switch>(skill, skill.ScopeCond5);
                break;
            case KSSkill.SKILL_SCOPE.RANDOM_POS:
                OneOf<KSSkillScope.CENTRE>(skill, skill.ScopeCond1);
                break;
        }
    }

    private void CheckEffect(EffectDef effect)
    {
        switch (effect.EffectType)
        {
            case KSEffect.EFFECT_TYPE.DAMAGE:
                OneOf<KSDamageEffect.AMOUNT>(effect, effect.EffectCond1);
                OneOf<Switch>(effect, effect.EffectCond2);
                break;
            case KSEffect.EFFECT_TYPE.BATTLE_RESOURCE or KSEffect.EFFECT_TYPE.CARD_RESOURCE:
                OneOf<Resource>(effect, effect.EffectCond2);
                break;
            case KSEffect.EFFECT_TYPE.RACE_SKILL_CD:
                OneOf<CoolDown>(effect, effect.EffectCond2);
                break;
            case KSEffect.EFFECT_TYPE.SUMMON:
                OneOf(SummonPlaces, effect, effect.EffectCond4);
                OneOf<KSSummonEffect.HEALTH>(effect, effect.EffectCond5);
                break;
            case KSEffect.EFFECT_TYPE.CANCEL_LINK:
                OneOf<KSSummonEffect.SUMMON_POS_TYPE>(effect, effect.EffectCond1);
                break;
        }
    }

    private void CheckBuff(BuffDef buff)
    {
        switch (buff.BuffEffect)
        {
            // Growth must be written out even when it is 0, hence Given. Form may be left empty
            // and then counts as VALUE.
            case KSQXBuff.BUFF_EFFECT.SHIELD or KSQXBuff.BUFF_EFFECT.MOVE_SPEED or KSQXBuff.BUFF_EFFECT.ATK or KSQXBuff.BUFF_EFFECT.ATK_SPEED
                or KSQXBuff.BUFF_EFFECT.ATK_RANGE or KSQXBuff.BUFF_EFFECT.MAX_HP or KSQXBuff.BUFF_EFFECT.RECOVERY or KSQXBuff.BUFF_EFFECT.ATK_BLOOD:
                Given<Growth>(buff, buff.BuffCond1);
                OneOf<Form>(buff, buff.BuffCond2);
                break;
            case KSQXBuff.BUFF_EFFECT.IMMUNITY:
                OneOf<KSImmunityBuffDo.IMMUNITY_TYPE>(buff, buff.BuffCond1);
                break;
            case KSQXBuff.BUFF_EFFECT.INVISIBLE:
                OneOf<Sight>(buff, buff.BuffCond1);
                break;
        }
    }

    private void CheckCancel(BuffDef buff, BuffCancelDef cancel)
    {
        // The field names are built by hand, since the expression cancel.Type would not say which
        // slot is meant. For slot 2 they are BuffCancel2 and Cancel2Cond1 to Cancel2Cond4.
        OneOf<Cancel>(buff, cancel.Type, $"BuffCancel{cancel.Slot}");
        var field = $"Cancel{cancel.Slot}Cond";
        if (cancel.Type.Int is BuffCancelDef.ByAttacks or BuffCancelDef.ByHits) Given<Growth>(buff, cancel.Cond1, field + 1);
        // Only a cancel by state uses all four parameters as states. Unused ones may stay empty,
        // which counts as NONE.
        if (cancel.Type.Int != BuffCancelDef.ByState) return;
        OneOf<State>(buff, cancel.Cond1, field + 1);
        OneOf<State>(buff, cancel.Cond2, field + 2);
        OneOf<State>(buff, cancel.Cond3, field + 3);
        OneOf<State>(buff, cancel.Cond4, field + 4);
    }

    /// <summary>Rules that compare the text itself do not take an empty one for 0.</summary>
    private void Given<T>(object record, TextValue value, [CallerArgumentExpression(nameof(value))] string field = "") where T : struct, Enum
    {
        if (value.Text == "") Tell(Names<T>.All, record, value, field);
        else OneOf<T>(record, value, field);
    }

    private void OneOf<T>(object record, TextValue value, [CallerArgumentExpression(nameof(value))] string field = "") where T : struct, Enum =>
        OneOf(Names<T>.All, record, value, field);

    private void OneOf((string Name, int Number)[] known, object record, TextValue value, [CallerArgumentExpression(nameof(value))] string field = "")
    {
        // An empty one means 0.
        if ((value.IsInt || value.Text == "") && Array.Exists(known, one => one.Number == value.Int)) return;
        // Text that is not a whole number also ends here, whatever Int makes of it.
        Tell(known, record, value, field);
    }

    private void Tell((string Name, int Number)[] known, object record, TextValue value, string field)
    {
        // For a Switch in effect.EffectCond2 that holds 2, the message names EffectCond2 and ends
        // in "known are 0 OFF, 1 ON". A field without a dot stays whole, because IndexOf gives -1
        // and the cut begins at 0.
        var names = string.Join(", ", known.Select(one => $"{one.Number} {one.Name}"));
        log.Write($"{record} has the unknown {field[(field.IndexOf('.') + 1)..]} \"{value}\"; known are {names}");
    }

    /// <summary>
    /// A static field of a generic class exists once per enum, so each list is built on first use
    /// and then shared by all checks.
    /// </summary>
    private static class Names<T> where T : struct, Enum
    {
        public static readonly (string Name, int Number)[] All =
            [.. Enum.GetValues<T>().Select(value => (value.ToString(), Convert.ToInt32(value, CultureInfo.InvariantCulture)))];
    }
}
