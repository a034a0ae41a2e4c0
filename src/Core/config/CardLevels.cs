using static Quorvex.KSGlobalEnum;

namespace Quorvex;

/// <summary>How far cards rise, by their rarity.</summary>
public static class CardLevels
{
    /// <summary>The highest level.</summary>
    public static int MaxLV(this AutoGen.GameConfig rules, CARD_RARITY rarity) =>
        Choose(rarity, rules.CommonCardMaxLV, rules.RareCardMaxLV, rules.EpicCardMaxLV, rules.LegendaryCardMaxLV);

    /// <summary>The level that all cards of the rarity have in matches with equal levels.</summary>
    public static int CompetitionLV(this AutoGen.GameConfig rules, CARD_RARITY rarity) => Choose(
        rarity, rules.CompetitionRulesCommonCardLV, rules.CompetitionRulesRareCardLV,
        rules.CompetitionRulesEpicCardLV, rules.CompetitionRulesLegendaryCardLV);

    public static int CompetitionMaxLV(this AutoGen.GameConfig rules, CARD_RARITY rarity) => Choose(
        rarity, rules.CompetitionRulesMaxCommonCardLV, rules.CompetitionRulesMaxRareCardLV,
        rules.CompetitionRulesMaxEpicCardLV, rules.CompetitionRulesMaxLegendaryCardLV);

    private static int Choose(CARD_RARITY rarity, int common, int rare, int epic, int legendary) => rarity switch
    {
        CARD_RARITY.RARE => rare,
        CARD_RARITY.EPIC => epic,
        CARD_RARITY.LENGENDARY => legendary,
        _ => common,
    };
}
