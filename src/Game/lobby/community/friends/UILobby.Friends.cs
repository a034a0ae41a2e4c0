/*
 * Opens the windows about friends and sends the requests that collect tickets from invited friends
 * or remove one. Collecting reports its result through the OnNetRecommendReceive signal, while
 * removing calls back the action it was given.
 */
namespace Quorvex.Game;

/// <summary>Friends, and what those bring who came by an invitation.</summary>
public sealed partial class UILobby
{
    /// <summary>Tickets were received: from one friend, or with 0 from all.</summary>
    public Signal<(int accountID, int tickets)> OnNetRecommendReceive { get; } = new();

    public void ShowFriends() => DoWork(Do_ShowFriends());

    public void ShowFriendActivityWindow() => DoWork(Open<UIFriendActivityWindow>(static window => window.Show()));

    public void ShowRecommend() => DoWork(Open<UIRecommendWindow>(static window => window.Show()));

    public void RecommendReceive(int accountID)
    {
        // Taken before the request, because the gain is a difference: 5 tickets before and 8 after
        // raise 3. Without an account the count is 0.
        var before = QXClient.Account?.Tickets ?? 0;
        DoWork(() => QXClient.RecommendReceive(accountID), ClientErrors.Recommend,
            () => OnNetRecommendReceive.Raise((accountID, (QXClient.Account?.Tickets ?? 0) - before)));
    }

    /// <param name="removed">Runs once he is gone.</param>
    public void RecommendDel(int accountID, Action removed) => DoWork(
        () => QXClient.RecommendDel(accountID),
        new(ClientErrors.Recommend, static error => error == ErrorCode.ERROR_RECOMMEND_LIMIT_REACHED ? KSGlobalString.RECOMMEND_ERROR_RECOMMEND_LIMIT_REACHED : 0, Floats: true),
        () =>
        {
            // The caller's list is updated before the hint reports success.
            removed();
            UIMessage.Hint(KSGlobalString.RECOMMEND_DEL_SUCCESS);
        });

    private static IEnumerator Do_ShowFriends() => Open<FriendWindow>(static window => window.Show());
}
