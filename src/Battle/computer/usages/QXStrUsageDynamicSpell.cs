using Card = Quorvex.Battle.QXBattleData.Card;

namespace Quorvex.Battle;

/// <summary>Plays the spell that does most, where it does.</summary>
public class QXStrUsageDynamicSpell : QXStrUsageCardDelopy
{
    private protected const int NoScore = -1;

    private readonly List<(int Slot, FVector3 Point)> m_TempCalculateCards = [];
    private readonly KSRandom kept = new(0);

    internal QXStrUsageDynamicSpell(QXStrategy strategy, StrategyUsageDef def) : base(strategy, def) { }

    /// <summary>Where the chosen card does most.</summary>
    internal FVector3 targetPos { get; private set; }

    private protected sealed override int DrawWait() => AI.Random.Range(4, 17);

    /// <summary>One of the cards that scored no less than those before them. The best score may become the priority.</summary>
    private protected sealed override int? Choose()
    {
        m_TempCalculateCards.Clear();
        var best = NoScore;
        for (var i = 0; i < targetCards.Count; i++)
        {
            var score = CalculateCardScore(Control.Shown(targetCards[i])!, out var point);
            if (score == NoScore || score < best) continue;
            m_TempCalculateCards.Add((targetCards[i], point));
            best = score;
        }
        priority = Def.Priority == NoScore ? best : Def.Priority;
        if (m_TempCalculateCards.Count == 0) return null;
        (var slot, targetPos) = AI.Random.NextItem(m_TempCalculateCards);
        return slot;
    }

    /// <summary>What playing the card at its best point is worth.</summary>
    private protected virtual int CalculateCardScore(Card card, out FVector3 point)
    {
        point = default;
        if (card.Def is not { Type: KSGlobalEnum.CARD_TYPE.COMMON_SKILL, AISpecialRule: not 0, Cost: > 0 }) return NoScore;
        if (AI.SpellSkills[card.Def.CallID] is not { } skill) return NoScore;
        using var targets = AI.Sim.Pools.Units.Rent();
        UnitSearch.CollectEnemies(AI, targets, card.Def.DeployRule, skill.Def.AirFire == KSGlobalEnum.UNIT_ATTACK.FLY_GROUND);

        // Scopes may roll the dice of the battle, which must not notice.
        var dice = AI.Sim.Data.Random;
        kept.CopyFrom(dice);
        try
        {
            var best = NoScore;
            for (var i = 0; i < targets.Count; i++)
            {
                var score = CalculateSkillToPositionScore(card, skill, targets[i].Position);
                if (score <= best) continue;
                best = score;
                point = targets[i].Position;
            }
            return best;
        }
        finally { dice.CopyFrom(kept); }
    }

    private int CalculateSkillToPositionScore(Card card, KSSkill skill, FVector3 castPos)
    {
        skill.targetPos = castPos;
        if (skill.scope is KSSkillSpringScope chain) chain.ClearChain();
        if (!skill.scope.DoScope()) return NoScore;
        var sum = 0;
        for (var i = 0; i < skill.scope.TargetList.Count; i++)
            sum += CalculateTargetScore(skill, skill.scope.TargetList[i]);
        return (int)(AI.Sim.Content.Computer.SpellsValue * ((float)sum / card.Def.Cost));
    }

    /// <summary>Part of a unit's value goes with its life; the rest, the threat that it is, only when it dies.</summary>
    internal static int CalculateTargetScore(KSSkill skill, KSQuorvexAI target)
    {
        var damage = 0;
        for (var i = 0; i < skill.effectList.Count; i++)
            if (skill.effectList[i] is KSDamageEffect effect)
                damage += effect.GetDamage(target, skill.OwnAI);
        var hp = target.HP;
        if (damage < 1 || hp.m_Maxmal == 0) return 0;
        var (value, threat) = ((float)target.Def.Value, (float)target.Def.Threat);
        var score = (float)(value * (float)((1 - threat) * ((float)Math.Min(damage, hp.m_Current) / hp.m_Maxmal)));
        return (int)(damage >= hp.m_Current ? (float)(value * threat) + score : score);
    }
}
