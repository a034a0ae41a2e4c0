using System.Collections;

namespace Quorvex.Game;

/// <summary>Friends, and what those bring who came by an invitation.</summary>
public sealed partial class UILobby
{
    private const string FriendWindow = "FRIEND_WINDOW";

    /// <summary>Tickets were received: from one friend, or with 0 from all.</summary>
    public Signal<(int accountID, int tickets)> OnNetRecommendReceive { get; } = new();

    public void ShowFriends() => DoWork(Do_ShowFriends());

    public void ShowFriendActivityWindow() => DoWork(Open<UIFriendActivityWindow>("FRIENDACTIVITY_WINDOW", static window => window.Show()));

    public void ShowRecommend() => DoWork(Open<UIRecommendWindow>("RECOMMEND_WINDOW", static window => window.Show()));

    public void RecommendReceive(int accountID) => DoWork(Do_RecommendReceive(accountID));

    /// <param name="removed">Runs once he is gone.</param>
    public void RecommendDel(int accountID, Action removed) => DoWork(Do_RecommendDel(accountID, removed));

    private static IEnumerator Do_ShowFriends() => Open<UIAnimatedWindow>(FriendWindow, static window => window.Show());

    private IEnumerator Do_RecommendReceive(int accountID)
    {
        var before = QXClient.Account?.Tickets ?? 0;
        var ask = Ask(() => QXClient.RecommendReceive(accountID));
        yield return ask;
        if (!ask.isError)
            OnNetRecommendReceive.Raise((accountID, (QXClient.Account?.Tickets ?? 0) - before));
    }

    private IEnumerator Do_RecommendDel(int accountID, Action removed)
    {
        var ask = Ask(() => QXClient.RecommendDel(accountID));
        yield return ask;
        if (!ask.isError)
        {
            removed();
            PopLocalizedHint(KSGlobalString.RECOMMEND_DEL_SUCCESS);
        }
        else if (ask.error == ErrorCode.ERROR_RECOMMEND_LIMIT_REACHED)
        {
            PopLocalizedHint(KSGlobalString.RECOMMEND_ERROR_RECOMMEND_LIMIT_REACHED);
        }
    }
}
