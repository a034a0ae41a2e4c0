using Quorvex.Battle;

namespace Quorvex.Server;

/// <summary>A player as he goes into a match: his chosen deck, at the levels that this kind of match allows.</summary>
internal static class Entrant
{
    /// <summary>The deck that the player has chosen; none unless it is complete.</summary>
    public static AutoGen.CardDeck? DeckOf(Player player) =>
        player.Account is { DeckList: { } decks, Deck: var chosen } && (uint)chosen < (uint)decks.Length
            && player.Records.GetValueOrDefault(decks[chosen]) is AutoGen.CardDeck { CardList.Length: KSGlobalDefine.MAX_DECK_CARDS } deck ? deck : null;

    public static QXNetPlayerData Of(Player player, MatchType type)
    {
        var deck = DeckOf(player);
        return QXBattleData.MemberPlayer(player.Account, deck?.Race ?? 0, player.Held<AutoGen.CardEntity>(deck?.CardList), type);
    }
}
