namespace Quorvex.Battle;

/// <summary>The skill of a race card, which may be played onto a card of the hand.</summary>
public sealed class KSRaceSkill : KSSkill
{
    internal KSRaceSkill(BattleSim sim, SkillDef def, QXBattlePlayerID playerID, QXBattleData.Card raceCard, int targetCardID)
        : base(sim, def, null, playerID, raceCard.Level, KSQXAIManager.ConvertLevelRatio(raceCard.Level, raceCard.Def.MaxLV)) =>
        this.targetCardID = targetCardID;

    /// <summary>The number of the card it was dropped on; 0 for none.</summary>
    public int targetCardID { get; }
}
