namespace Quorvex.Game;

/// <summary>
/// The town between battles, with its pages and windows. Each subject has a folder with a file of this class: the operations
/// behind its screens, its events, and what the server tells by itself.
/// </summary>
public sealed partial class UILobby : QXModule, IClientView, IMatchHandler
{
    [Slot] private Pager m_TargetPagedRect;
    [Slot] private UIUserPanel m_UserPanel;
    [Slot(Optional = true)] private UIGenericInfoWindow? m_GenericInfoWindow;
    [Slot(Optional = true)] private Sound? m_BGMClip;

    [Only] public static UILobby? Instance { get; private set; }

    public Pager PageManager => m_TargetPagedRect;

    public UiNode CurrentPage => PageManager.Pages[PageManager.Current];

    /// <summary>Nothing happens for what is no page.</summary>
    public void GotoPage(Component page) => GotoPage(page.Node);

    public void GotoPage(Node page)
    {
        for (var i = 0; i < PageManager.Count; i++)
            if (PageManager.Pages[i] == page)
                PageManager.Current = i;
    }

    /// <summary>By the name of the page's node.</summary>
    public void GotoPage(string name)
    {
        if (PageManager.Pages.FirstOrDefault(page => page.Name == name) is { } found)
            GotoPage(found);
    }

    public UIUserPanel UserPanel => m_UserPanel;

    internal Leisure Leisure { get; private set; } = null!;

    /// <summary>The top bar shows what the account says now.</summary>
    public void RefreshUserInfo() => m_UserPanel.ResetContent(initial: false);

    public void PlayBGM() => KSAudioManager.Instance?.PlayBGM(m_BGMClip);

    /// <summary>Explains an element beside it.</summary>
    /// <param name="titleId">The number of the first line's text.</param>
    /// <param name="contentId">The number of the explanation.</param>
    /// <param name="preferredSize">Width of the note; below 0 its usual one.</param>
    /// <param name="where">The element.</param>
    public void ShowGenericInfoWindow(int titleId, int contentId, int preferredSize, UiNode where) =>
        m_GenericInfoWindow?.Show(QXLocalization.Get(titleId), QXLocalization.Get(contentId), preferredSize, where);

    public override IEnumerator OnLoad()
    {
        if (UITownPage.Instance is { } town)
            GotoPage(town);
        PaintAhead(UIWindowManager.LoadWindow<UIOpenChest>());
        yield return Initial();
    }

    /// <summary>From any page to the town, but first a card in hand is put back. While something is under way Escape does nothing.</summary>
    public override bool GoBack()
    {
        if (IsWorking)
            return true;
        if (UICardDeck.Instance is { state: UICardDeck.State.Using } deck)
        {
            deck.DiscardUse();
            return true;
        }
        if (UITownPage.Instance is not { } town || CurrentPage == town.Node)
            return false;
        GotoPage(town);
        return true;
    }

    public override void OnLoaded()
    {
        QXClient.MatchHandler = this;
        KSDynamicLinksHandler.Instance?.OnInvitationLinkEvent.Add(OnInvitationLinkReceived);
        TakeMatchResult();
        StartTask(Do_TellMissedResult());
        StartTask(Work.StayConnected());
        if (m_Trainer is null)
        {
            PaintAhead(UIWindowManager.LoadWindow<UIGeneralMatchWindow>());
            PrepareBattle();
        }
    }

    public override IEnumerator OnUnload()
    {
        m_Guide?.Stop();
        QXClient.MatchHandler = null;
        KSDynamicLinksHandler.Instance?.OnInvitationLinkEvent.Remove(OnInvitationLinkReceived);
        QXDeepLink.linkBehaviour.onNext -= RunLink;
        yield break;
    }

    /// <summary>From now on the lobby follows links, and first the one that waits.</summary>
    public void RegisterDeepLink()
    {
        QXDeepLink.linkBehaviour.onNext -= RunLink;
        QXDeepLink.linkBehaviour.onNext += RunLink;
    }

    private static void RunLink(QXDeepLinkData link) => QXDeepLink.Execute();

    protected override void OnCreate()
    {
        Leisure = Node.Add<Leisure>();
        QXClient.Views.Add(this);
        QXModuleManager.Instance?.PlayerID("");
    }

    protected override void OnDestroyed() => QXClient.Views.Remove(this);
}
