/*
 * Casts a skill for a player without an owning unit, at the card's level or at level 1, and picks
 * by trigger code the condition that the base class tests in CheckConditionThenCast.
 */
namespace Quorvex.Battle;

/// <summary>A skill cast by a card. It has no unit.</summary>
public sealed class KSCardSkill : KSSkill
{
    internal enum TRIGGER { PLAYED, AREA_CHECK }

    internal KSCardSkill(BattleSim sim, SkillDef def, QXBattlePlayerID playerID, QXBattleData.Card card)
        : base(sim, def, null, playerID, card.Level, KSQXAIManager.ConvertLevelRatio(card.Level, card.Def.MaxLV)) { }

    /// <summary>A cast of the server's, at the lowest level.</summary>
    internal KSCardSkill(BattleSim sim, SkillDef def, QXBattlePlayerID playerID) : base(sim, def, null, playerID, 1, FInt32.One) { }

    private protected override KSSkillTriggerCond? CreateSkillTriggerCond()
    {
        switch ((TRIGGER)Def.TriggerCode)
        {
            case TRIGGER.PLAYED: return new KSCardDirectSkillCond();
            case TRIGGER.AREA_CHECK: return new KSAreaCheckSkillCond();
            default:
                // The skill is still built without a condition: CheckConditionThenCast then does
                // nothing, but Cast works.
                Sim.LogError($"KSCardSkill SkillData[{Def}] TiggerCond1[{Def.TiggerCond1}] Miss...");
                return null;
        }
    }
}
