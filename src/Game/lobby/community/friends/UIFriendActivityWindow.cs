namespace Quorvex.Game;

/// <summary>When those last played who came by the player's invitation. What they bring is in <see cref="UIRecommendWindow"/>.</summary>
[Window("FRIENDACTIVITY_WINDOW")]
public sealed class UIFriendActivityWindow : UIAnimatedWindow
{
    [Slot] private UIRowList m_Controller;
    [Slot] private Node m_EmptyObject;

    private PagedList<UIFriendActivityItem, KSRecommendView> friends = null!;

    public new void Show()
    {
        base.Show();
        friends.Start();
    }

    protected override void OnCreate() => friends = UIRecommendWindow.ListOf<UIFriendActivityItem>(this, m_Controller, m_EmptyObject);

    /// <summary>Also when a window that lay over it has closed.</summary>
    protected override void OnActivated()
    {
        StartTask(friends.KeepUp());
        StartTask(StatusPoll.Run<UIFriendActivityItem, KSAccountInfo>(m_Controller, QXClient.GetAccountStatus, static (row, info) => row.SetState(info)));
    }
}
