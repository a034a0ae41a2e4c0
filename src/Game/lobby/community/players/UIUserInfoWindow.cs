using AutoGen;

namespace Quorvex.Game;

/// <summary>A player's profile.</summary>
[Window("USER_WINDOW")]
public sealed class UIUserInfoWindow : UIAnimatedWindow
{
    private const int HiddenRank = 9999, ExplanationWidth = 600;
    private const float MostHeight = 1680, Margin = 194;

    [Slot] private ScrollView m_Scroll;
    [Slot] private Portrait m_Portrait;
    [Slot] private UIGuildMark _GuildMark;
    [Slot] private UIGuildRank m_GuildRank;
    [Slot] private Button m_GuildInfoButton, m_ScoreInfoButton, m_MailButton;
    [Slot] private Label m_LevelText, m_GuildText, m_GuildJobText, m_TrophyText, m_ArenaName, m_PlayerTagText;
    [Slot] private Label m_CareerWinsText, m_FullCrownWinsText, m_HighestTrophyText, m_GetCollectCardText, m_LeagueJoinText, m_LeaguePrizeText;
    [Slot] private Label m_CurrentFavoriteCardText, m_CostAverageText;
    [Slot] private Label m_ScoreHuman, m_ScoreEvil, m_ScoreFusion, m_GetRaceWinsHumanText, m_GetRaceWinsEvilText, m_GetRaceWinsFusionText;
    [Slot] private Node m_ArenaIcon, m_BattleDeckElement;
    [Slot] private Image m_RaceImages;
    [Slot] private UIDeckCard[] m_CardImages = [];

    [Slot] private Node[] m_SeansonLine = [];
    [Slot] private Node m_CurrentSeason, m_CurrentArenaIcon, m_CurrentSeasonHighestRankObject;
    [Slot] private Label m_CurrentSeasonHighestTrophyText, m_CurrentSeasonHighestRankText, m_LastTimeText;
    [Slot] private Node m_LastSeason, m_LastSeasonArenaIcon, m_LastSeasonHighestRankObject;
    [Slot] private Label m_LastSeasonHighestTrophyText, m_LastSeasonHighestRankText;
    [Slot] private Node m_BestSeason, m_BestSeasonArenaIcon, m_BestSeasonHighestRankObject;
    [Slot] private Label m_BestSeasonHighestTrophyText, m_BestSeasonHighestRankText;

    /// <summary>The player who is shown.</summary>
    public PlayerView? View { get; private set; }

    public void Show(PlayerView view)
    {
        ResetContent(view);
        Show();
    }

    /// <summary>The player may have another rank now.</summary>
    public void ShowRank(int player, EGuildIdentity rank)
    {
        if (View?.PlayerID != player)
            return;
        View.GuildIdentity = rank;
        ShowGuild(View);
    }

    /// <summary>The frame is as high as what it shows, which seasons and ranks make longer.</summary>
    protected override void OnFrame()
    {
        var frame = (UiNode)AnimationRoot;
        var height = Math.Min(MostHeight, ((UiNode)m_Scroll.Node.Children[0]).Size.Y + Margin);
        if (frame.Size.Y != height)
            frame.Size = frame.Size with { Y = height };
    }

    protected override void OnCreate()
    {
        m_GuildInfoButton.Click.Add(() =>
        {
            if (View?.BelongGuild is [var guild, ..])
                UILobby.Instance?.ShowGuildActivityWindow(guild.ID);
        });
        m_MailButton.Click.Add(static () => UILobby.Instance?.ShowMailWindow());
        m_ScoreInfoButton.Click.Add(() => UILobby.Instance?.ShowGenericInfoWindow(
            KSGlobalString.USERINFO_TITLE_SCORE_EXPLANATION, KSGlobalString.USERINFO_CONTENT_SCORE_EXPLANATION, ExplanationWidth, (UiNode)m_TrophyText.Node));
        this.Follow(FollowSeason);
    }

    /// <summary>A season may end while the player looks at himself.</summary>
    private void FollowSeason()
    {
        if (View is not { } view || QXClient.Account is not { } own || view.PlayerID != own.ID.ID || view.Trophy == own.Trophy)
            return;
        (view.Trophy, view.CurrentSeason, view.CurrentSeasonHighestTrophy) = (own.Trophy, own.CurrentSeason, own.CurrentSeasonHighestTrophy);
        (view.PreviousSeasonTrophy, view.PreviousSeasonRank) = (own.PreviousSeasonTrophy, own.PreviousSeasonRank);
        (view.BestSeasonTrophy, view.BestSeasonRank) = (own.BestSeasonTrophy, own.BestSeasonRank);
        ResetContent(view);
    }

    private void ResetContent(PlayerView view)
    {
        View = view;
        m_Portrait.Show(view.PlayerID);
        m_MailButton.Node.Active = view.PlayerID == QXClient.Account?.ID.ID;
        m_TitleText?.Text = Text.Escape(QXLocalization.FixDynamic(view.PlayerName));
        m_LevelText.Text = $"{view.PlayerLv}";
        m_PlayerTagText.Text = QXLocalization.Get(KSGlobalString.USER_TAG, Math.Abs(view.PlayerID));
        m_TrophyText.Text = Text.Of($"{view.Trophy:N0}");
        KSArenaPrefabManager.Fit(view.Trophy, m_ArenaIcon);
        m_ArenaName.Text = QXLocalization.Get(KSArenaConfigDataCenter.GetNameID(KSArenaConfigDataCenter.GetArena(view.Trophy)).ID);
        ShowGuild(view);
        ShowFigures(view);
        ShowSeasons(view);
        ShowDeck(view);
        m_Scroll.Position = 1;
    }

    private void ShowGuild(PlayerView view)
    {
        m_GuildInfoButton.Node.Active = view.GuildName.Length > 0;
        // On the page of his own guild the player is there already.
        m_GuildInfoButton.Enabled = !UIGuild.IsShow || view.BelongGuild is not [var guild, ..] || guild != UIGuild.GuildID;
        _GuildMark.Assign(view.GuildIconBackground, view.GuildIcon);
        m_GuildText.Text = QXLocalization.FixDynamic(view.GuildName);
        (m_GuildJobText.Text, m_GuildJobText.Color) = (KSGameTools.GuildIdentity2String(view.GuildIdentity), KSGameTools.GuildIdentity2Color(view.GuildIdentity));
        m_GuildRank.Assign(view);
    }

    private void ShowFigures(PlayerView view)
    {
        m_CareerWinsText.Text = Text.Of($"{view.CareerWins:N0}");
        m_FullCrownWinsText.Text = Text.Of($"{view.FullCrownWins:N0}");
        m_HighestTrophyText.Text = Text.Of($"{view.HighestTrophy:N0}");
        m_GetCollectCardText.Text = QXLocalization.Get(KSGlobalString.USER_OF, view.CollectCards, KSArenaConfigDataCenter.GetAllCards(includeNotPublished: false).Count);
        m_CurrentFavoriteCardText.Text = view.CurrentFavoriteCard == 0 ? "" : QXAssets.GetCard(view.CurrentFavoriteCard).name;
        m_LeagueJoinText.Text = Text.Of($"{view.LeagueJoinCount:N0}");
        m_LeaguePrizeText.Text = Text.Of($"{view.LeagueRewardAmount:N0}");
        var (trophies, wins) = (RecordTexts.Json(view, view.RaceTrophy), RecordTexts.Json(view, view.RaceWins));
        foreach (var (race, score, won) in new[]
            { (0, m_ScoreHuman, m_GetRaceWinsHumanText), (1, m_ScoreEvil, m_GetRaceWinsEvilText), (2, m_ScoreFusion, m_GetRaceWinsFusionText) })
        {
            score.Text = Text.Of($"{trophies?.NumberAt(race) ?? 0:N0}");
            won.Text = QXLocalization.Get(KSGlobalString.USER_RACE_WINS, wins?.NumberAt(race) ?? 0);
        }
    }

    private void ShowSeasons(PlayerView view)
    {
        var isRunning = view.CurrentSeason is [_, ..] && KSArenaPrefabManager.IsOfSeasons(view.CurrentSeasonHighestTrophy);
        var hasPast = KSArenaPrefabManager.IsOfSeasons(view.BestSeasonTrophy);
        Array.ForEach(m_SeansonLine, line => line.Active = isRunning || hasPast);
        (m_CurrentSeason.Active, m_LastSeason.Active, m_BestSeason.Active) = (isRunning, hasPast, hasPast);
        if (isRunning)
        {
            m_CurrentSeasonHighestTrophyText.Text = Text.Of($"{view.CurrentSeasonHighestTrophy:N0}");
            ShowRank(m_CurrentSeasonHighestRankObject, m_CurrentSeasonHighestRankText, view.CurrentSeasonRank + 1);
            KSArenaPrefabManager.Fit(view.CurrentSeasonHighestTrophy, m_CurrentArenaIcon);
            (m_LastTimeText.Node.Get<UICountdown>() ?? m_LastTimeText.Node.Add<UICountdown>()).Run(Lookups.UtcNow.AddSeconds(KSAccountDataCenter.GetCurrentSeasonRemainSecs()));
        }
        if (!hasPast)
            return;
        m_LastSeasonHighestTrophyText.Text = Text.Of($"{view.PreviousSeasonTrophy:N0}");
        ShowRank(m_LastSeasonHighestRankObject, m_LastSeasonHighestRankText, view.PreviousSeasonRank);
        m_LastSeasonArenaIcon.Active = KSArenaPrefabManager.IsOfSeasons(view.PreviousSeasonTrophy);
        KSArenaPrefabManager.Fit(view.PreviousSeasonTrophy, m_LastSeasonArenaIcon);
        m_BestSeasonHighestTrophyText.Text = Text.Of($"{view.BestSeasonTrophy:N0}");
        ShowRank(m_BestSeasonHighestRankObject, m_BestSeasonHighestRankText, view.BestSeasonRank);
        KSArenaPrefabManager.Fit(view.BestSeasonTrophy, m_BestSeasonArenaIcon);
    }

    private void ShowDeck(PlayerView view)
    {
        var deck = view.BattleDeck is [var id, ..] ? CardDeck.Resolve(id.ID) : null;
        var cards = (deck?.CardList ?? []).Take(m_CardImages.Length).Select(card => CardEntity.Resolve(card.ID)!).ToList();
        m_BattleDeckElement.Active = cards.Count > 0;
        m_RaceImages.Sprite = CardFace.CrestOf((KSGlobalEnum.RACE_TYPE)(deck?.Race ?? 0));
        for (var i = 0; i < m_CardImages.Length; i++)
        {
            m_CardImages[i].Node.Active = i < cards.Count;
            if (i < cards.Count)
                m_CardImages[i].Show(cards[i].Template, cards[i].Lv, cards[i].IsSPActivated);
        }
        var cost = cards.Sum(card => Card.Resolve(card.Template)?.Cost ?? 0) / (float)KSGlobalDefine.MAX_DECK_CARDS;
        m_CostAverageText.Text = Text.Of($"{cost:0.#}");
    }

    private static void ShowRank(Node place, Label text, int rank)
    {
        place.Active = rank is >= 1 and <= HiddenRank;
        text.Text = Text.Of($"{rank:N0}");
    }
}
