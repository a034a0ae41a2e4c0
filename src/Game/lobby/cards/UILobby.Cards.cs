namespace Quorvex.Game;

/// <summary>What is done with cards: decks are saved, cards grow, and their other sides wake.</summary>
public sealed partial class UILobby
{
    private KSObjectCoroutine? m_DeckSaving;

    /// <summary>One of the card page's cards.</summary>
    public void ShowCardInfo(UICard card, bool showBottomToolbar) =>
        DoWork(Open<UICardInfoWindow>(window => window.Show(card, MatchType.NormalGame, showBottomToolbar)));

    /// <summary>A card as such, whoever has it.</summary>
    public void ShowCardInfo(AutoGen.Card card, int level) =>
        DoWork(Open<UICardInfoWindow>(window => window.ShowRAW(card, level, showBottomToolbar: false)));

    /// <summary>The card that stands for a race, at the player's own level.</summary>
    public void ShowRaceInfo(AutoGen.Card card) =>
        DoWork(Open<UICardInfoWindow>(window => window.ShowRAW(card, QXClient.Account?.Level ?? 1, showBottomToolbar: true)));

    /// <summary>If his level has risen since the last card began to grow.</summary>
    public void ShowAccountUpgradeWindow()
    {
        if (QXClient.Account is { Level: var level } && Prefs.Get(KSGlobalDefine.PLAYERPREFS_CACHE_ACCOUNT_LV, 0) != level)
            PostWork(Open<UIAccountUpgrade>(window =>
            {
                window.Show();
                window.Assign(level);
                KSAppsFlyer.Log("Level Up");
            }));
    }

    /// <param name="cardID">The number of the player's copy.</param>
    /// <returns>False when it cannot begin now.</returns>
    public bool CardEvolution(int cardID) => DoWork(Do_CardEvolution(cardID));

    /// <param name="card">The player's copy.</param>
    /// <param name="onAwake">Called when its other side is awake.</param>
    /// <returns>False when it cannot begin now.</returns>
    public bool ActivateSpecialAbility(AutoGen.CardEntity card, Action? onAwake) =>
        DoWork(() => QXClient.ActivateSpecialAbility(card.SerialNumber), ClientErrors.ActivateSpecialAbility, onAwake);

    /// <summary>The server has not confirmed all decks yet.</summary>
    public bool IsSavingDecks => m_DeckSaving is { IsRunning: true };

    /// <summary>Sends what has changed of the decks, beside whatever else is going on.</summary>
    public void UpdateDeck()
    {
        m_DeckSaving ??= new(this);
        if (!m_DeckSaving.IsRunning)
            m_DeckSaving.StartCoroutineFull(Do_UpdateDeck());
    }

    private static IEnumerator Do_UpdateDeck()
    {
        while (UnsavedDecks.Next is { } changes)
        {
            yield return Ask(() => QXClient.CommitDeck(changes));
            // A mended connection has brought the older ones back.
            UnsavedDecks.Restore();
            UnsavedDecks.Confirm(changes);
        }
    }

    private static IEnumerator Do_CardEvolution(int cardID)
    {
        var ask = Ask(() => QXClient.CardEvolution(cardID));
        yield return ask;
        if (ask.IsRefused(ClientErrors.CardEvolution))
            yield break;
        yield return Open<UICardUpgradeWindow>(window =>
        {
            window.Show();
            window.Assign(cardID);
        });
    }
}
