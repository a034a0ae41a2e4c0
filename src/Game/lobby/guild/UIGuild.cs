using System.Collections;

namespace Quorvex.Game;

/// <summary>The guild's page of the lobby: its chat, or for those without one the way to it.</summary>
public sealed partial class UIGuild : UITabWindow
{
    [Slot] private Toggle _ChatToggle, _SearchToggle, _CreateToggle;
    [Slot] private UIGuildChat _ChatUI;
    [Slot] private UIGuildSearch m_SearchUI;
    [Slot] private Node m_SearchHead;

    /// <summary>The own guild with its members; none until it was asked for.</summary>
    public KSGuildDetailView? DetailView
    {
        get;
        set
        {
            field = value;
            OnDetailViewChanged.Raise(value);
        }
    }

    public UIGuildChat ChatUI => _ChatUI;

    public Signal<KSGuildDetailView?> OnDetailViewChanged { get; } = new();

    /// <summary>The guild has another mark: ground and picture.</summary>
    public Signal<(string imgB, string imgF)> OnMarkChanged { get; } = new();

    public AutoGen.GuildUserView? FindUser(int accID) => DetailView?.UsersView.Find(user => user.PlayerID == accID);

    public void OnPageEnter()
    {
        ShowTabs();
        if (!HasGuild)
            DetailView = null;
        else if (DetailView is null)
            UILobby.Instance?.QueryGuildInfo(GuildID.ID, view => DetailView = view);
        // The head has its place.
        UILobby.Instance?.UserPanel.IsCovered = IsShow;
        _ChatUI.OnPageEnter();
        m_SearchUI.OnPageEnter();
    }

    public void OnPageLeave()
    {
        UILobby.Instance?.UserPanel.IsCovered = false;
        _ChatUI.OnPageLeave();
    }

    /// <summary>The player has joined or left a guild.</summary>
    public IEnumerator CoAssign()
    {
        ShowTabs();
        DetailView = null;
        if (HasGuild)
            yield return CoQueryGuildInfo(GuildID.ID);
    }

    public void GoToTown()
    {
        if (UITownPage.Instance is { } town)
            UILobby.Instance?.GotoPage(town);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Instance = this;
        // Nobody shows a page as windows are shown.
        (m_CanvasGroup.Alpha, m_CanvasGroup.Blocks) = (1, true);
        // The chat has a head of its own.
        _ChatToggle.Changed.Add(isOn => m_SearchHead.Active = !isOn);
        m_SearchHead.Active = !_ChatToggle.IsOn;
    }

    /// <summary>Toggles that are not created yet would tell nobody.</summary>
    protected override void OnStart() => ShowTabs();

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        OnDetailViewChanged.Clear();
        OnMarkChanged.Clear();
        if (m_Instance == this)
            m_Instance = null;
    }

    private void ShowTabs()
    {
        var has = HasGuild;
        (_ChatToggle.Node.Active, _CreateToggle.Node.Active) = (has, !has);
        (has ? _ChatToggle : _SearchToggle).IsOn = true;
    }

    private IEnumerator CoQueryGuildInfo(int guildID)
    {
        var ask = UILobby.Ask(() => QXClient.QueryGuildInfo(guildID));
        yield return ask;
        if (!ask.isError)
            DetailView = ask.data;
    }
}
