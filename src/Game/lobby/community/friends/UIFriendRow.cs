/*
 * Draws a friend's row from two sources that arrive independently: Show fills in the profile, and
 * SetState with an account info brings his activity and his match. Derived rows pass their own
 * view to Show and decide in OnGUIClick what a click opens. The watch button appears only in the
 * Matching state and uses the match and player stored last.
 */
using AutoGen;

namespace Quorvex.Game;

/// <summary>A friend in a list, with what he does at the moment. If he fights, he can be watched.</summary>
public abstract class UIFriendRow : Component, IPlayerRow
{
    [Slot] private Portrait m_Portrait;
    [Slot] private UIGuildMark m_GuildIcon;
    [Slot] private Label m_PlayerName, m_GuildName, m_TrophyText;
    [Slot] private Button m_WatchButton;
    [Slot] private Node m_SeasonIcon, m_Guild;

    /// <summary>In the order of <see cref="PlayerState"/>.</summary>
    [Slot] private Node[] m_StateObjects = [];

    private int match;

    public int PlayerID { get; private set; }

    public void SetState(KSAccountInfo info)
    {
        // Stored before the state is applied, so the watch button never appears with the match of
        // an earlier status.
        match = info.UnfinishedGame;
        SetState(StatusPoll.StateOf(info));
    }

    protected void Show(int account, string name, int trophy, string guild, string background, string icon)
    {
        // The same friend, shown anew, goes on doing what he does.
        if (PlayerID != account)
            SetState(PlayerState.Unknown);
        // Set only after the comparison above, which needs the former account. A row reused for
        // another friend thus drops the old state and its watch button.
        PlayerID = account;
        m_Portrait.Show(account);
        m_PlayerName.Text = QXLocalization.FixDynamic(name);
        m_Guild.Active = guild.Length > 0;
        m_GuildName.Text = QXLocalization.FixDynamic(guild);
        m_GuildIcon.Assign(background, icon);
        m_TrophyText.Text = Text.Of($"{trophy:N0}");
        KSArenaPrefabManager.FitSeason(trophy, m_SeasonIcon);
    }

    protected virtual void SetState(PlayerState state)
    {
        // The index is the number of the state, so state 2 lights only the third object; a number
        // outside the array leaves all dark.
        for (var i = 0; i < m_StateObjects.Length; i++)
            m_StateObjects[i].Active = i == (int)state;
        m_WatchButton.Node.Active = state == PlayerState.Matching;
    }

    protected abstract void OnGUIClick();

    protected override void OnPrepare()
    {
        Node.Get<Button>()?.Click.Add(OnGUIClick);
        // Added once; match and PlayerID are read at the click, so a reused row watches its
        // present friend.
        m_WatchButton.Click.Add(() => UILobby.Instance?.Watch(match, PlayerID));
    }
}

/// <summary>A friend.</summary>
public sealed class UIFriendItem : UIFriendRow
{
    private FriendListView? m_View;

    public void Assign(FriendListView view)
    {
        m_View = view;
        Show(view.PlayerID, view.PlayerName, view.Trophy, view.GuildName, view.GuildIconBackground, view.GuildIcon);
    }

    protected override void OnGUIClick()
    {
        if (m_View is not null)
            UILobby.Instance?.ShowFriendActionWindow(m_View, (UiNode)Node);
    }
}
