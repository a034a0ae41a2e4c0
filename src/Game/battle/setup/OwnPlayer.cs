using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>The player as he enters a battle without the server: with the deck that he has chosen.</summary>
internal static class OwnPlayer
{
    /// <summary>Without a server there is no account, and the player has a beginner's deck.</summary>
    public static QXNetPlayerData? Create(BattleContent content)
    {
        if (QXClient.Account is not { } account)
            return content.TrainingAIs.FirstOrDefault(record => record.PlayerLevel == 1) is { } beginner
                ? QXBattleData.VirtualPlayer(beginner, QXLocalization.Get(KSGlobalString.PRACTICE_YOU)) : null;
        var deck = account.DeckList?.ElementAtOrDefault(account.Deck) is { } id ? AutoGen.CardDeck.Resolve(id.ID) : null;
        var cards = (deck?.CardList ?? []).Select(card => AutoGen.CardEntity.Resolve(card.ID)).OfType<AutoGen.CardEntity>();
        return QXBattleData.MemberPlayer(account, deck?.Race ?? 0, cards, MatchType.NormalGame);
    }
}
