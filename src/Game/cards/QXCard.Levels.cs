using static Quorvex.KSGlobalEnum;

namespace Quorvex.Game;

/// <summary>How high cards of a rarity can rise, and where they stand in matches with equal levels. Without a card there is no level.</summary>
public sealed partial class QXCard
{
    public static int GetDefaultCardMaxLV(CARD_RARITY rarity) => Config.MaxLV(rarity);
    public static int GetDefaultCardMaxLV(AutoGen.Card? card) => card is null ? 0 : Config.MaxLV((CARD_RARITY)card.Rarity);

    public static int GetCompetitionRulesLV(CARD_RARITY rarity) => Config.CompetitionLV(rarity);
    public static int GetCompetitionRulesCardLV(AutoGen.Card? card) => card is null ? 0 : Config.CompetitionLV((CARD_RARITY)card.Rarity);

    public static int GetCompetitionRulesMaxLV(CARD_RARITY rarity) => Config.CompetitionMaxLV(rarity);
    public static int GetCompetitionRulesMaxCardLV(AutoGen.Card? card) => card is null ? 0 : Config.CompetitionMaxLV((CARD_RARITY)card.Rarity);

    private static AutoGen.GameConfig Config => KSGameConfigDataCenter.GConfig;
}
