namespace Quorvex.Game;

/// <summary>The guild's page of the lobby: its chat, or for those without one the way to it.</summary>
public sealed partial class UIGuild : UITabWindow
{
    [Slot] private Toggle _ChatToggle, _SearchToggle, _CreateToggle;
    [Slot] private UIGuildChat _ChatUI;
    [Slot] private UIGuildSearch m_SearchUI;
    [Slot] private Node m_SearchHead;

    /// <summary>The guild that the page was last shown for.</summary>
    private CoreID? shown;

    public UIGuildChat ChatUI => _ChatUI;

    public void OnPageEnter()
    {
        ShowTabs();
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

    public void GoToTown()
    {
        if (UITownPage.Instance is { } town)
            UILobby.Instance?.GotoPage(town);
    }

    protected override void OnCreate()
    {
        // Nobody shows a page as windows are shown.
        (m_CanvasGroup.Alpha, m_CanvasGroup.Blocks) = (1, true);
        // The chat has a head of its own.
        _ChatToggle.Changed.Add(isOn => m_SearchHead.Active = !isOn);
        m_SearchHead.Active = !_ChatToggle.IsOn;
        this.Follow(ShowGuild);
    }

    /// <summary>Whoever has joined or left, or was removed, has another page.</summary>
    private void ShowGuild()
    {
        if (shown == GuildID)
            return;
        // At first the chat goes on where the player has left it.
        if (shown is not null || !HasGuild)
            _ChatUI.ClearAll();
        shown = GuildID;
        ShowTabs();
    }

    /// <summary>The chat is for members, founding for those without a guild.</summary>
    private void ShowTabs()
    {
        var has = HasGuild;
        (_ChatToggle.Node.Active, _CreateToggle.Node.Active) = (has, !has);
        (has ? _ChatToggle : _SearchToggle).IsOn = true;
    }
}
