/*
 * Lists the invited friends with their rewards, collects tickets from one or all of them, and
 * shows the totals. Show starts the list and the countdown, while OnActivated starts the tasks
 * that keep the list, the states and the rewards current. Collecting goes through
 * UILobby.RecommendReceive, and its outcome returns by a signal to OnNetRecommendReceive, which
 * marks the rows.
 */
namespace Quorvex.Game;

/// <summary>Those who came by the player's invitation. They bring tickets for the wheel.</summary>
[Window("RECOMMEND_WINDOW")]
public sealed class UIRecommendWindow : UIAnimatedWindow
{
    private const double ReceiveAllPause = 10;

    [Slot] private UIRowList m_Controller;
    [Slot] private Node m_EmptyObject;
    [Slot] private Label _RewardCount, _FriendCount, _RecommendCount;
    [Slot] private UICountdown _RefreshTimer;
    [Slot] private Button _ReceiveAllBtn, m_WheelButton;
    [Slot] private ClipPlayer _VFX;

    private PagedList<UIRecommendItem, KSRecommendView> referrals = null!;

    public new void Show()
    {
        base.Show();
        referrals.Start();
        CountToMidnight();
    }

    public void Invite() => UILobby.Instance?.InviteFriends();

    /// <summary>The player no longer wants to see him.</summary>
    public void RecommendDel(int accID) => UILobby.Instance?.RecommendDel(accID, () => referrals.Remove(one => one.View.PlayerID == accID));

    /// <summary>All who came by the player's invitation, in rows of some kind.</summary>
    /// <param name="empty">Shown while there is nobody.</param>
    internal static PagedList<TRow, KSRecommendView> ListOf<TRow>(Component owner, UIRowList rows, Node empty) where TRow : UIFriendActivityItem
    {
        // UIFriendActivityWindow builds its list here too; since Assign is virtual, the row type
        // alone decides what is drawn.
        var list = new PagedList<TRow, KSRecommendView>(
            owner, rows, static (offset, count, got) => UILobby.Request(() => QXClient.RecommendsGet(offset, count), null, got),
            static one => one.View.PlayerID, static (row, one) => row.Assign(one.View));
        list.Changed.Add(() => empty.Active = list.Items.Count == 0);
        return list;
    }

    protected override void OnCreate()
    {
        this.Follow(() => _RewardCount.Text = Text.Of($"{QXClient.Account?.Tickets:N0}"));
        referrals = ListOf<UIRecommendItem>(this, m_Controller, m_EmptyObject);
        // Both totals come from the server and not from the list, so each change of the list asks
        // for them again.
        referrals.Changed.Add(() => StartTask(CoUpdateOthers()));
        m_WheelButton.Click.Add(static () => UILobby.Instance?.ShowWheel());
        _ReceiveAllBtn.Click.Add(OnGUIReceiveALL);
        UILobby.Instance?.OnNetRecommendReceive.Add(OnNetRecommendReceive);
    }

    /// <summary>Also when a window that lay over it has closed.</summary>
    protected override void OnActivated()
    {
        StartTask(referrals.KeepUp());
        StartTask(StatusPoll.Run<UIRecommendItem, KSAccountInfo>(m_Controller, QXClient.GetAccountStatus, static (row, info) => row.SetState(info)));
        StartTask(StatusPoll.Run<UIRecommendItem, KSRecommendInfo>(
            m_Controller, QXClient.RecommendStatusQuery, static (row, info) => row.SetRecommendInfo(info)));
    }

    private void OnGUIReceiveALL()
    {
        UILobby.Instance?.RecommendReceive(0);
        // The pause counts from the click, whether or not the request succeeds.
        _ReceiveAllBtn.Enabled = false;
        Call(ReceiveAllPause, () => _ReceiveAllBtn.Enabled = true);
    }

    private void OnNetRecommendReceive((int accountID, int tickets) received)
    {
        // The totals are refreshed even if no ticket was gained; the hint, the effect and the rows
        // follow only a change.
        StartTask(CoUpdateOthers());
        if (received.tickets == 0)
            return;
        UIMessage.Hint(KSGlobalString.RECOMMEND_TICKETS, received.tickets);
        _VFX.Play("gain");
        // Rows out of view are passed over; a row given to another friend starts as loading and
        // gets its state from the reward poll.
        foreach (var holder in m_Controller.Visible)
            if (holder.Root.Get<UIRecommendItem>() is { } row && (received.accountID == 0 || received.accountID == row.PlayerID))
                row.SetReceived();
    }

    private IEnumerator CoUpdateOthers()
    {
        // The two requests run one after the other, the second once the first has ended.
        yield return UILobby.Request(QXClient.RecommendInfo, null, info => _RecommendCount.Text = $"{info.TotalCount}/{KSGameConfigDataCenter.GConfig.RecommendMax}");
        // This answer hands over no value; the count is read from QXClient when the request has
        // succeeded.
        yield return UILobby.Request(static () => QXClient.QueryFriendshipStatus(1), null,
            () => _FriendCount.Text = $"{QXClient.newlyManuallyAddedFriendCount}/{KSGameConfigDataCenter.GConfig.FriendMax}");
    }

    /// <summary>
    /// Runs to the next midnight in UTC, so at 22:30 UTC it starts with an hour and a half. The
    /// method hands itself to the countdown, so that the next day can be counted in turn.
    /// </summary>
    private void CountToMidnight() => _RefreshTimer.Run(
        Lookups.UtcNow.Date.AddDays(1), CountToMidnight, static left =>
            QXLocalization.Get(KSGlobalString.RECOMMEND_COUTNDOWN_1, KSGameTools.TimeSpan2String(left)));
}
