namespace Quorvex.Battle;

/// <summary>
/// For each spell that a computer player rates, the skill that does its damage: its own, a follow-up, or one of a unit that it
/// summons.
/// </summary>
internal sealed class SpellSkills
{
    private readonly Dictionary<int, KSSkill> skills = [];

    public SpellSkills(QXNPCAI ai)
    {
        foreach (var card in ai.Deck)
        {
            if (card.Def is not { Type: KSGlobalEnum.CARD_TYPE.COMMON_SKILL, AISpecialRule: not 0, CallID: var id }) continue;
            if (skills.ContainsKey(id) || ai.Sim.Content.Skill(id) is not { } own) continue;
            var damage = FindDamage(ai.Sim.Content, own);
            if (ai.Settings.OutputDebugLog)
                Log.Write(damage is null ? $"no damage comes of skill {id}" : $"skill {id} is rated by skill {damage.ID}");
            // A plain skill has no condition: those of units would not know what to do without one.
            skills.Add(id, new(
                ai.Sim, damage ?? own, null, ai.PlayerID, card.Level,
                KSQXAIManager.ConvertLevelRatio(card.Level, card.Def.MaxLV)));
        }
    }

    /// <summary>By the skill that the card casts.</summary>
    public KSSkill? this[int callId] => skills.GetValueOrDefault(callId);

    private static SkillDef? FindDamage(BattleContent content, SkillDef first)
    {
        var waiting = new Queue<int>([first.ID]);
        var visited = new HashSet<int>();
        while (waiting.TryDequeue(out var id))
        {
            if (!visited.Add(id) || content.Skill(id) is not { } skill) continue;
            EffectDef[] effects = [.. skill.EffectIDs.Select(content.Effect).OfType<EffectDef>()];
            if (effects.Any(effect => effect.EffectType == KSEffect.EFFECT_TYPE.DAMAGE)) return skill;
            waiting.Enqueue(skill.TriggeredSkill);
            foreach (var effect in effects)
                if (effect.EffectType == KSEffect.EFFECT_TYPE.SUMMON && content.Unit(effect.EffectCond1.Int) is { } unit)
                    foreach (var next in unit.SkillIDs.Skip(1))
                        waiting.Enqueue(next);
        }
        return null;
    }
}
