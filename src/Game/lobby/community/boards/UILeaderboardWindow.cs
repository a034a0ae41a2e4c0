/*
 * Shows one board at a time and lets toggles and buttons switch between them. Each choice goes
 * through Load, which records the wish, changes the captions at once and starts OnAssign unless it
 * is still running. OnAssign requests the wished board, repeats this if the wish has changed
 * meanwhile, and passes the cached result to Fill. The buttons work out their next choice from the
 * same wish.
 */
namespace Quorvex.Game;

/// <summary>Who stands where: all players or those of a race, here or everywhere, guilds, and the last season.</summary>
[Window("LEADERBOARD_WINDOW")]
public sealed class UILeaderboardWindow : UIAnimatedWindow
{
    [Slot] private Toggle m_PlayerToggle, m_GuildToggle;
    [Slot] private Button m_RaceButton, m_PlaceButton, m_PastButton;
    [Slot] private Label m_HeadText, m_RaceText, m_PlaceText, m_PastText;
    [Slot] private UICountdown m_RemainTimeText;
    [Slot] private UILeaderboardSeason m_Season;
    [Slot] private Node m_PreviewObject, m_PlayerMenuObject;
    [Slot] private UIRowList m_Controller;

    private (ELeaderboardType Type, ELeaderboardLocation Place) wish;
    private TaskHandle? load;

    /// <summary>The text on the button that chooses the race.</summary>
    internal static int GetLeaderboardTypeText(ELeaderboardType type) => type switch
    {
        ELeaderboardType.Human or ELeaderboardType.Demon or ELeaderboardType.Illusion => KSGlobalString.CARD_RACE_HUMAN + (int)type,
        ELeaderboardType.Personal => KSGlobalString.CARD_RACE_ALLRACE,
        _ => KSGlobalString.CARD_RACE_ORC,
    };

    public new void Show()
    {
        base.Show();
        m_PlayerToggle.IsOn = true;
        // Asks whatever the toggle's handler does; if that has already started a request, this
        // only repeats the same wish.
        Load(ELeaderboardType.Personal, ELeaderboardLocation.Global);
    }

    protected override void OnCreate()
    {
        m_PlayerToggle.Changed.Add(isOn => { if (isOn) Load(ELeaderboardType.Personal, ELeaderboardLocation.Global); });
        m_GuildToggle.Changed.Add(isOn => { if (isOn) Load(ELeaderboardType.Guild, ELeaderboardLocation.Global); });
        m_RaceButton.Click.Add(OnRaceClicked);
        m_PlaceButton.Click.Add(() => Load(wish.Type, wish.Place == ELeaderboardLocation.Global ? ELeaderboardLocation.Local : ELeaderboardLocation.Global));
        // From a race board this also leads to the last season, and the way back ends at all
        // players, worldwide.
        m_PastButton.Click.Add(() => Load(
            wish.Type == ELeaderboardType.PersonalPrevious ? ELeaderboardType.Personal : ELeaderboardType.PersonalPrevious, ELeaderboardLocation.Global));
    }

    /// <summary>
    /// Steps from all players to Human, Demon, Illusion and back to all, keeping the chosen place.
    /// </summary>
    private void OnRaceClicked() => Load(
        wish.Type switch
        {
            ELeaderboardType.Human => ELeaderboardType.Demon,
            ELeaderboardType.Demon => ELeaderboardType.Illusion,
            ELeaderboardType.Illusion => ELeaderboardType.Personal,
            _ => ELeaderboardType.Human,
        },
        wish.Place);

    /// <summary>Answers do not say which board they are, so one is asked for after the other, and only the last wish counts.</summary>
    private void Load(ELeaderboardType type, ELeaderboardLocation place)
    {
        // Written even when no task is started below, because a running OnAssign compares against
        // it to learn that its question is outdated.
        wish = (type, place);
        m_RaceText.Text = QXLocalization.Get(GetLeaderboardTypeText(type));
        m_PlaceText.Text = QXLocalization.Get(place == ELeaderboardLocation.Global ? KSGlobalString.BOARD_WORLD : KSGlobalString.BOARD_COUNTRY);
        var isPast = type == ELeaderboardType.PersonalPrevious;
        m_HeadText.Text = QXLocalization.Get(isPast ? KSGlobalString.BOARD_LAST_SEASON : KSGlobalString.BOARD_RANKING);
        m_PastText.Text = QXLocalization.Get(isPast ? KSGlobalString.BOARD_NOW : KSGlobalString.BOARD_PAST);
        m_RaceButton.Node.Active = type != ELeaderboardType.Guild;
        m_PlayerMenuObject.Active = !isPast;
        if (Node.Active && load is not { IsRunning: true })
            load = StartTask(OnAssign());
    }

    private IEnumerator OnAssign()
    {
        while (true)
        {
            // A copy, as wish can change during the wait; the request, the cache lookup and Fill
            // must all speak of the same board.
            var asked = wish;
            var ask = UILobby.Ask(() => QXClient.GetLeaderboard(asked.Type, asked.Place));
            yield return ask;
            // If Human was asked and the player has moved on to Demon, the Human answer is dropped
            // and the loop asks for Demon.
            if (asked != wish)
                continue;
            // After a refusal, or with nothing in the cache, the former rows stay on screen.
            if (!ask.IsRefused(ClientErrors.GetLeaderboard) && QXClient.GetCachedLeaderboard(asked.Type, asked.Place) is { } board)
                Fill(board, asked.Type);
            yield break;
        }
    }

    internal void Fill(KSLeaderboardInfo board, ELeaderboardType type)
    {
        var isPast = type == ELeaderboardType.PersonalPrevious;
        m_PreviewObject.Active = type != ELeaderboardType.Guild && board.Previous.Count > 0;
        m_Season.Assign(board.Previous);
        // With no seconds left the countdown is not started anew.
        if (board.RemainSecs > 0)
            m_RemainTimeText.Run(Lookups.UtcNow.AddSeconds(board.RemainSecs), format: static left =>
                QXLocalization.Get(KSGlobalString.BOARD_SEASON_ENDS, KSGameTools.TimeSpan2String(left)));
        // The rank is the position in the list plus one, so the order of the entries decides it.
        var rows = (isPast ? board.Previous : board.Current).Select(static (info, place) => (Info: info, Rank: place + 1)).ToList();
        m_Controller.Show(rows, (UILeaderboardItem row, (SLeaderboardInfo Info, int Rank) entry) => row.Assign(entry.Info, entry.Rank, isPast));
    }
}
