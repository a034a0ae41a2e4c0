/*
 * Lists the player's friends page by page and keeps their states current while the window is
 * active. OnCreate builds the list and ties the empty notice and the count to its changes.
 * OnActivated then starts the list, its upkeep and the status poll, so OnCreate must have run
 * before.
 */
namespace Quorvex.Game;

/// <summary>The list of friends, with what they do at the moment. It stands in a window.</summary>
public sealed class UIFriendWindow : Component
{
    [Slot] private UIRowList m_Controller;
    [Slot] private Node m_EmptyObject;
    [Slot] private Label m_CountText;
    [Slot] private Button m_GuideButton, m_ActivityButton;

    private PagedList<UIFriendItem, KSFriendListView> friends = null!;

    public void Invite() => UILobby.Instance?.InviteFriends();

    protected override void OnCreate()
    {
        friends = new(
            this, m_Controller,
            static (offset, count, got) => UILobby.Request(() => QXClient.QueryFriends(FriendsQueryFilter.Manual, (uint)offset, (uint)count), null, got),
            static friend => friend.View.PlayerID, static (row, friend) => row.Assign(friend.View));
        friends.Changed.Add(() =>
        {
            m_EmptyObject.Active = friends.Items.Count == 0;
            // Counts the items held by the list, set against the configured maximum.
            m_CountText.Text = QXLocalization.Get(KSGlobalString.FRIEND_COUNT, friends.Items.Count, KSGameConfigDataCenter.GConfig.FriendMax);
        });
        m_GuideButton.Click.Add(static () => UILobby.Instance?.ShowRecommend());
        m_ActivityButton.Click.Add(static () => UILobby.Instance?.ShowFriendActivityWindow());
    }

    protected override void OnActivated()
    {
        // Runs at each activation, whereas the windows of invited friends start their lists in
        // Show.
        friends.Start();
        StartTask(friends.KeepUp());
        // Tells the badge how many bring tickets.
        StartTask(UILobby.Request(QXClient.RecommendInfo, null, static _ => { }));
        // One polled info brings both the state and the match to the row.
        StartTask(StatusPoll.Run<UIFriendItem, KSAccountInfo>(m_Controller, QXClient.GetAccountStatus, static (row, info) => row.SetState(info)));
    }
}
