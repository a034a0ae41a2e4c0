namespace Quorvex.Battle;

/// <summary>
/// Finds values with which a battle goes on, but not as anybody meant it: units too wide for a bridge, casts without end.
/// Whoever makes content hears of them; a battle takes them as they are.
/// </summary>
internal sealed class ContentLimits(BattleContent content, IBattleLog log)
{
    private const int HeaviestMover = 5, BuildingWeight = 6, MostHealth = 50_000, Certain = 10_000;

    // A bridge is two cells wide, and the paths of larger bodies keep off buildings by a cell.
    private const double WidestWalker = 0.5125;

    // Less leaves no way between a building and the corner of the river.
    private const double RoomAroundBuilding = 0.4;

    // Attacks begin half a unit inside the range, and bodies keep each other apart.
    private const double ShortestRange = 0.8;

    public void Check()
    {
        foreach (var unit in content.Units.Values)
            CheckUnit(unit);
        foreach (var projectile in content.Projectiles.Values)
            Must(projectile.Speed > FInt32.Zero, projectile, "never arrives: its Speed must be above 0");
        foreach (var effect in content.Effects.Values)
            if (effect.EffectType is KSEffect.EFFECT_TYPE.FORCE_BACK or KSEffect.EFFECT_TYPE.GET_NEAR)
                Must(effect.EffectCond2.Int <= HeaviestMover, effect, $"would move buildings: EffectCond2 may be {HeaviestMover} at most");
        foreach (var buff in content.Buffs.Values)
            CheckBuff(buff);
        foreach (var card in content.Cards.Values)
            if (card.Type == KSGlobalEnum.CARD_TYPE.RACE_SKILL)
                CheckRaceCard(card);
        new SkillCycles(content, log).Check();
        new KnownValues(log).Check(content);
    }

    private void CheckUnit(UnitDef unit)
    {
        var (template, radius) = (unit.Template, unit.Template.Radius.ToDouble());
        if (template.Grid is { } size)
        {
            Must(unit.Weight == BuildingWeight, unit, $"would be shoved off its cells: a building has Weight {BuildingWeight}");
            var widest = Math.Min(size.Width, size.Height) / 2.0 - RoomAroundBuilding;
            Must(radius <= widest + 0.001, unit, $"is too wide for its cells: the radius may be {widest:0.###} at most");
        }
        else if (unit.Speed > FInt32.Zero)
        {
            Must(unit.Weight is >= 1 and <= HeaviestMover, unit, $"moves, so its Weight must be 1 to {HeaviestMover}");
            Must(radius <= WidestWalker || unit.FlyUnit == KSGlobalEnum.UNIT_MOVE_TYPE.FLY, unit,
                $"is too wide for a bridge: the radius of a walking unit may be {WidestWalker} at most");
        }
        Must(unit.FlyUnit is KSGlobalEnum.UNIT_MOVE_TYPE.GROUND or KSGlobalEnum.UNIT_MOVE_TYPE.FLY, unit, "must have 0 or 1 as FlyUnit");
        var range = unit.MaxRange.ToDouble();
        Must(range is 0 or >= ShortestRange, unit, $"never gets near enough to attack: MaxRange must be 0, or {ShortestRange} at least");
        Must(Math.Max(unit.MinExistTime, unit.MaxExistTime) <= unit.MinHP, unit, "lives longer than it has health to lose, a point a second");

        // Spells call a skill, which may have the number of a unit.
        var level = content.Cards.Values
            .Where(card => card.CallID == unit.ID && card.Type is not (KSGlobalEnum.CARD_TYPE.COMMON_SKILL or KSGlobalEnum.CARD_TYPE.RACE_SKILL))
            .Select(card => card.MaxLV).DefaultIfEmpty(1).Max();
        var health = unit.MinHP * Math.Pow(1 + unit.HpMultiplier.ToDouble(), level - 1);
        Must(health <= MostHealth, unit, $"has {health:0} health at level {level}; the most is {MostHealth}");
        // A unit that never gets a near-to-far buff needs no clip for it.
        foreach (var state in template.States)
            if (state.Logics.Any(logic => logic is KSPerformAttackLogic) && (state.ID == "PERFORM_ATTACK" || state.ClipLength > FInt32.Zero))
                Must(template.HitTime <= state.ClipLength, unit, $"hits after its clip {state.ID} has ended");
    }

    private void CheckBuff(BuffDef buff)
    {
        if (buff.BuffEffect is KSQXBuff.BUFF_EFFECT.NEAR_TO_FAR or KSQXBuff.BUFF_EFFECT.WEIGHT or KSQXBuff.BUFF_EFFECT.INVISIBLE
            or KSQXBuff.BUFF_EFFECT.BUFF_SKILL)
            Must(buff.BuffRule == KSQXBuff.BUFF_RULE.NO_COEXIST, buff, "must not stand beside itself: BuffRule 1");
        if (buff.BuffEffect == KSQXBuff.BUFF_EFFECT.MAX_HP) Must(buff.Interval == FInt32.Zero, buff, "changes the health once: Interval 0");
        if (buff.BuffEffect == KSQXBuff.BUFF_EFFECT.NEAR_TO_FAR && content.Skill(buff.BuffCond2.Int) is { } skill)
            Must(skill.TriggerCode == KSUnitSkill.TRIGGER_ATTACK, skill, $"is the attack of {buff}: TiggerCond1 must be {KSUnitSkill.TRIGGER_ATTACK}");
    }

    private void CheckRaceCard(CardDef card)
    {
        Must(card.SpecialAbilityID == 0 || card.SpecialAbilityType == 0, card, "is a race card, which cannot be turned");
        if (content.Skill(card.CallID) is { } skill)
            Must(skill.TiggerCond1.IsByte, skill, "belongs to a race card: TiggerCond1 must be a whole number from 0 to 255");
    }

    private void Must(bool isFine, object record, string otherwise)
    {
        if (!isFine) log.Write($"{record} {otherwise}");
    }

    /// <summary>Skills that lead back to themselves. The one good way is a bounce, and a chance that fails some time.</summary>
    private sealed class SkillCycles(BattleContent content, IBattleLog log)
    {
        private readonly HashSet<int> done = [];
        private readonly List<int> way = [];

        public void Check()
        {
            foreach (var skill in content.Skills.Values)
                Follow(skill);
        }

        private void Follow(SkillDef skill)
        {
            if (way.Contains(skill.ID))
            {
                log.Write($"{skill} leads back to itself by way of {string.Join(", ", way[way.IndexOf(skill.ID)..])}");
                return;
            }
            if (!done.Add(skill.ID)) return;
            var isBounce = skill.ScopeType == KSSkill.SKILL_SCOPE.CATAPULT;
            var followsItself = skill.TriggeredSkill == skill.ID;
            if (isBounce && !(followsItself && skill.TriggeredProb >= Certain))
                log.Write($"{skill} bounces: it must be its own TriggeredSkill, with the chance {Certain}");
            else if (!isBounce && followsItself && skill.TriggeredProb >= Certain)
                log.Write($"{skill} follows itself without end: its TriggeredProb must be below {Certain}");

            way.Add(skill.ID);
            if (!followsItself) Follow(skill.TriggeredSkill);
            foreach (var id in skill.EffectIDs)
                if (content.Effect(id) is { EffectType: KSEffect.EFFECT_TYPE.TRIGGER_SKILL or KSEffect.EFFECT_TYPE.CREATE_SKILL } effect)
                    FollowEffect(effect);
            way.RemoveAt(way.Count - 1);
        }

        private void FollowEffect(EffectDef effect)
        {
            // Between the skills that it casts stand their chances.
            if (effect.EffectType == KSEffect.EFFECT_TYPE.TRIGGER_SKILL)
            {
                Follow(effect.EffectCond1.Int);
                Follow(effect.EffectCond3.Int);
                Follow(effect.EffectCond5.Int);
            }
            else
            {
                foreach (var id in effect.SkillIDs)
                    Follow(id);
            }
        }

        private void Follow(int id)
        {
            if (content.Skill(id) is { } skill) Follow(skill);
        }
    }
}
