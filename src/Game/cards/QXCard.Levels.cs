namespace Quorvex.Game;

/// <summary>How high cards of a rarity can rise, and where they stand in matches with equal levels.</summary>
public sealed partial class QXCard
{
    private static AutoGen.GameConfig Config => KSGameConfigDataCenter.GConfig;

    public static int GetDefaultCardMaxLV(KSGlobalEnum.CARD_RARITY rarity) =>
        ByRarity(rarity, Config.CommonCardMaxLV, Config.RareCardMaxLV, Config.EpicCardMaxLV, Config.LegendaryCardMaxLV);

    public static int GetCompetitionRulesLV(KSGlobalEnum.CARD_RARITY rarity) => ByRarity(
        rarity, Config.CompetitionRulesCommonCardLV, Config.CompetitionRulesRareCardLV, Config.CompetitionRulesEpicCardLV, Config.CompetitionRulesLegendaryCardLV);

    public static int GetCompetitionRulesMaxLV(KSGlobalEnum.CARD_RARITY rarity) => ByRarity(
        rarity, Config.CompetitionRulesMaxCommonCardLV, Config.CompetitionRulesMaxRareCardLV, Config.CompetitionRulesMaxEpicCardLV, Config.CompetitionRulesMaxLegendaryCardLV);

    // Without a card there is no level.
    public static int GetDefaultCardMaxLV(AutoGen.Card? card) => card is null ? 0 : GetDefaultCardMaxLV(RarityOf(card));
    public static int GetCompetitionRulesCardLV(AutoGen.Card? card) => card is null ? 0 : GetCompetitionRulesLV(RarityOf(card));
    public static int GetCompetitionRulesMaxCardLV(AutoGen.Card? card) => card is null ? 0 : GetCompetitionRulesMaxLV(RarityOf(card));

    private static KSGlobalEnum.CARD_RARITY RarityOf(AutoGen.Card card) => (KSGlobalEnum.CARD_RARITY)card.Rarity;

    private static int ByRarity(KSGlobalEnum.CARD_RARITY rarity, int common, int rare, int epic, int legendary) => rarity switch
    {
        KSGlobalEnum.CARD_RARITY.RARE => rare,
        KSGlobalEnum.CARD_RARITY.EPIC => epic,
        KSGlobalEnum.CARD_RARITY.LENGENDARY => legendary,
        _ => common,
    };
}
