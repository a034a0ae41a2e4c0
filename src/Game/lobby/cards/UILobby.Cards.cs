using System.Collections;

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
            PostWork(Open<UIAccountUpgrade>("ACCOUNT_UPGRADE_WINDOW", window =>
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
    /// <param name="onFinished">Told whether it is awake.</param>
    /// <returns>False when it cannot begin now.</returns>
    public bool ActivateSpecialAbility(AutoGen.CardEntity card, Action<bool>? onFinished) => DoWork(Do_ActivateSpecialAbility(card, onFinished));

    /// <summary>The server has not confirmed all decks yet.</summary>
    public bool IsSavingDecks => m_DeckSaving is { IsRunning: true };

    /// <summary>Sends what has changed of the decks, beside whatever else is going on.</summary>
    public void UpdateDeck()
    {
        m_DeckSaving ??= new(this);
        if (!m_DeckSaving.IsRunning)
            m_DeckSaving.StartCoroutineFull(Do_UpdateDeck());
    }

    void IClientView.CardsChanged(int entity)
    {
        if (entity == 0)
            UICardPage.Instance?.Refresh();
        else
            UICardPage.Instance?.FindCardWithEntityID(entity)?.Refresh();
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

    private IEnumerator Do_CardEvolution(int cardID)
    {
        var ask = Ask(() => QXClient.CardEvolution(cardID));
        yield return ask;
        if (ask.IsRefused(ClientErrors.CardEvolution))
            yield break;
        RefreshUserInfo();
        // There is less gold now for the others, too.
        UICardPage.Instance?.Refresh();
        QXNotification.Refresh(ENotifyID.Newbie | ENotifyID.LeveUpCard | ENotifyID.Achievement);
        yield return Open<UICardUpgradeWindow>(window =>
        {
            window.Show();
            window.Assign(cardID);
        });
    }

    private IEnumerator Do_ActivateSpecialAbility(AutoGen.CardEntity card, Action<bool>? onFinished)
    {
        var ask = Ask(() => QXClient.ActivateSpecialAbility(card.SerialNumber));
        yield return ask;
        if (ask.isError)
            ShowError(ClientErrors.ActivateSpecialAbility);
        RefreshUserInfo();
        UICardPage.Instance?.Refresh();
        RefreshBackpack();
        onFinished?.Invoke(!ask.isError);
        QXNotification.Refresh(ENotifyID.Achievement);
    }
}
