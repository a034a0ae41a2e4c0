namespace Quorvex.Game;

/// <summary>The lobby's home: the way into battle, and the island of the player's arena.</summary>
public sealed partial class UITownPage : Component
{
    [Slot] private Button m_MatchButton, m_Match2v2Button, m_TrainButton;
    [Slot] private Label m_ArenaText, m_TrophyText, m_WinText, m_Match2v2Text;
    [Slot] private Image m_TrophyBar;
    [Slot] private Portrait m_Portrait;
    [Slot] private UIActivityBanner m_ActivityBanner;

    /// <summary>Promises a chest for wins in a row.</summary>
    [Slot] private Node m_ThreeWins;

    /// <summary>Tells of news once, when they have just come out.</summary>
    [Slot] private Node m_OnceNotice;

    [Only] public static UITownPage? Instance { get; private set; }

    /// <summary>Shows what the account says now.</summary>
    public void Initial()
    {
        if (QXClient.Account is not { } account)
            return;
        m_Portrait.Show(account.ID.ID);
        m_ActivityBanner.Initial();
        var arena = KSArenaConfigDataCenter.GetArena(account.Trophy);
        m_ArenaText.Text = QXLocalization.Get(KSArenaConfigDataCenter.GetNameID(arena).ID);
        ShowWay(account.Trophy);
        m_WinText.Text = QXLocalization.Get(KSGlobalString.TOWN_WIN, KSArenaConfigDataCenter.GetResource(account.Trophy));
        m_WinText.Node.Active = KSArenaConfigDataCenter.GetResource(account.Trophy) > 0;
        m_ThreeWins.Active = account.Trophy >= KSGameConfigDataCenter.GConfig.StreakMinTrophy;
        var isOpen = account.Trophy >= KSGlobalDefine.GAME_ALLOW_2v2_TROPHIES;
        m_Match2v2Button.Node.Get<UIChroma>()?.chroma = isOpen;
        m_Match2v2Text.Text = (isOpen ? "" : "<sprite=lock> ") + QXLocalization.Get(KSGlobalString.TOWN_PAIRS);
    }

    internal bool IsBattleAt(Vector2 pixel) => ((UiNode)m_MatchButton.Node).WorldRect.Contains(pixel);

    internal void StartBattle() => m_MatchButton.Tap();

    /// <summary>Has a match button play a lesson from now on.</summary>
    internal void PlayInstead(bool isPairs, TrainingData lesson)
    {
        var click = (isPairs ? m_Match2v2Button : m_MatchButton).Click;
        click.Clear();
        click.Add(() => UILobby.Instance?.Match(lesson));
    }

    protected override void OnCreate()
    {
        this.Follow(Initial);
        m_MatchButton.Click.Add(OnClick_MatchButton);
        m_Match2v2Button.Click.Add(OnClick_Match2v2Button);
        m_CoolDownRoot.Click.Add(OnClick_StreakChest);
        m_TrainButton.Click.Add(static () => UILobby.Instance?.ShowExerciseWindow());
        QXNotification.Instance?.OnEVTNotify.Add(badge =>
        {
            if (badge.Kind == ENotifyID.FirstNews)
                m_OnceNotice.Active = true;
        });
    }

    private static void OnClick_MatchButton()
    {
        KSAppsFlyer.Log("Click Play Game");
        KSAppsFlyer.TryLogClickPlayFirstGame();
        if (QXClient.Account is { } account)
            UILobby.Instance?.Match(MatchProtection.TypeFor(account));
    }

    private void OnClick_Match2v2Button()
    {
        var least = KSGlobalDefine.GAME_ALLOW_2v2_TROPHIES;
        if (QXClient.Account?.Trophy >= least)
        {
            KSAppsFlyer.Log("Click Play Game 2v2");
            m_Match2v2Button.Node.Get<GuideSelfTaught>()?.Learn();
            UILobby.Instance?.Match(MatchType.NormalGame2v2);
        }
        else
        {
            UIMessage.Hint(KSGlobalString.TOWN_PAIRS_LATER, least);
        }
    }

    /// <summary>How far it is to the next arena; in the last one the way is done.</summary>
    private void ShowWay(int trophies)
    {
        var (from, to) = (0, trophies);
        foreach (var arena in KSArenaConfigDataCenter.Arenas)
        {
            if (arena.Trophy > trophies)
            {
                to = arena.Trophy;
                break;
            }
            from = arena.Trophy;
        }
        m_TrophyBar.Fill = to > trophies ? (float)(trophies - from) / (to - from) : 1;
        m_TrophyText.Text = to > trophies ? Text.Of($"{trophies:N0} / {to:N0}") : Text.Of($"{trophies:N0}");
    }
}
