using System.Collections;

namespace Quorvex.Game;

/// <summary>Friends, and what those bring who came by an invitation.</summary>
public sealed partial class UILobby
{
    /// <summary>Tickets were received: from one friend, or with 0 from all.</summary>
    public Signal<(int accountID, int tickets)> OnNetRecommendReceive { get; } = new();

    public void ShowFriends() => DoWork(Do_ShowFriends());

    public void ShowFriendActivityWindow() => DoWork(Open<UIFriendActivityWindow>(static window => window.Show()));

    public void ShowRecommend() => DoWork(Open<UIRecommendWindow>(static window => window.Show()));

    public void RecommendReceive(int accountID) => DoWork(Do_RecommendReceive(accountID));

    /// <param name="removed">Runs once he is gone.</param>
    public void RecommendDel(int accountID, Action removed) => DoWork(Do_RecommendDel(accountID, removed));

    private static IEnumerator Do_ShowFriends() => Open<FriendWindow>(static window => window.Show());

    private IEnumerator Do_RecommendReceive(int accountID)
    {
        var before = QXClient.Account?.Tickets ?? 0;
        var ask = Ask(() => QXClient.RecommendReceive(accountID));
        yield return ask;
        if (!ask.IsRefused(ClientErrors.Recommend))
            OnNetRecommendReceive.Raise((accountID, (QXClient.Account?.Tickets ?? 0) - before));
    }

    private static IEnumerator Do_RecommendDel(int accountID, Action removed)
    {
        var ask = Ask(() => QXClient.RecommendDel(accountID));
        yield return ask;
        if (ask.IsRefused(ClientErrors.Recommend, ExplainRemoval))
            yield break;
        removed();
        UIMessage.Hint(KSGlobalString.RECOMMEND_DEL_SUCCESS);
    }

    private static bool ExplainRemoval(ErrorCode error)
    {
        var isTooMany = error == ErrorCode.ERROR_RECOMMEND_LIMIT_REACHED;
        if (isTooMany)
            UIMessage.Hint(KSGlobalString.RECOMMEND_ERROR_RECOMMEND_LIMIT_REACHED);
        return isTooMany;
    }
}
