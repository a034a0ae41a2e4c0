using Sync = Quorvex.MultiCoreObjectProxySync;

namespace Quorvex.Game;

/// <summary>Other players, friends, invited friends, mail and codes.</summary>
public static partial class QXClient
{
    private static AsyncEventSimple? aLeaderboardGet, aQueryFriendshipStatus, aRecommendSet, aRecommendReceive, aRecommendDel, aRedeemCode;
    private static AsyncEvent<List<KSFriendListView>>? aQueryFriends;
    private static AsyncEvent<KSPlayerView>? aGetPlayerDetail;
    private static AsyncEvent<SRecommendGuideInfo>? aRecommendInfo;
    private static AsyncEvent<List<KSRecommendView>>? aRecommendsGet;
    private static AsyncEvent<Dictionary<int, KSRecommendInfo>>? aRecommendStatusQuery;
    private static AsyncEvent<Dictionary<int, KSAccountInfo>>? aAccountStatus;
    private static AsyncEvent<int>? aMailCount;
    private static AsyncEvent<KSMailContent>? aMailList;
    private static AsyncEvent<KSMailAttachment>? aMailReceive;

    // An answer does not say which board it is, so it is filed under the last one asked for.
    private static ELeaderboardType LeaderboardTypeCache;
    private static ELeaderboardLocation LeaderboardLocationCache;

    public static Dictionary<ELeaderboardType, Dictionary<ELeaderboardLocation, KSLeaderboardInfo>> LeaderboardInfo { get; } = [];

    // Friends who have come since the time last asked about.
    public static int newlyManuallyAddedFriendCount { get; private set; }
    public static int newlyFacebookFriendCount { get; private set; }
    public static int newlyLINEFriendCount { get; private set; }
    public static int newlyWeChatFriendCount { get; private set; }

    public static NetAsyncOperation GetLeaderboard(ELeaderboardType type, ELeaderboardLocation location)
    {
        (LeaderboardTypeCache, LeaderboardLocationCache) = (type, location);
        return Ask(ref aLeaderboardGet, Up.NetLeaderboardGet.Send(Net, type, location));
    }

    public static KSLeaderboardInfo? GetCachedLeaderboard(ELeaderboardType type, ELeaderboardLocation location) =>
        LeaderboardInfo.GetValueOrDefault(type)?.GetValueOrDefault(location);

    /// <summary>Counts the friends who have come since then; 0 is now.</summary>
    public static NetAsyncOperation QueryFriendshipStatus(uint epochSeconds) => Ask(
        ref aQueryFriendshipStatus,
        Up.NetQueryFriendshipStatus.Send(Net, epochSeconds > 0 ? epochSeconds : (uint)Lookups.UnixNow));

    public static NetAsyncOperation<List<KSFriendListView>> QueryFriends(FriendsQueryFilter filter, uint offset, uint count) =>
        Ask(ref aQueryFriends, Up.NetQueryFriends.Send(Net, filter, offset, count));

    public static NetAsyncOperation<KSPlayerView> GetPlayerDetail(int accID) =>
        Ask(ref aGetPlayerDetail, Up.NetGetPlayerDetail.Send(Net, accID));

    /// <summary>Tells by what names the tournament service knows the player. There is no answer.</summary>
    /// <param name="playerToken">Empty where the server has it already.</param>
    /// <param name="session">Of this run.</param>
    public static void UpdateGameOnSession(string playerToken, string session) => Up.NetAmazonGameOnSessionUpdate.Send(Net, playerToken, session);

    public static NetAsyncOperation<SRecommendGuideInfo> RecommendInfo() =>
        Ask(ref aRecommendInfo, Up.NetRecommendInfo.Send(Net));

    public static NetAsyncOperation RecommendSet(int accID, string info) =>
        Ask(ref aRecommendSet, Up.NetRecommendSet.Send(Net, accID, info));

    public static NetAsyncOperation RecommendReceive(int target) =>
        Ask(ref aRecommendReceive, Up.NetRecommendReceive.Send(Net, target));

    public static NetAsyncOperation<List<KSRecommendView>> RecommendsGet(int start, int count) =>
        Ask(ref aRecommendsGet, Up.NetRecommendsGet.Send(Net, start, count));

    public static NetAsyncOperation RecommendDel(int accID) => Ask(ref aRecommendDel, Up.NetRecommendDel.Send(Net, accID));

    public static NetAsyncOperation<Dictionary<int, KSRecommendInfo>> RecommendStatusQuery(List<int> accIDs) =>
        Ask(ref aRecommendStatusQuery, Up.NetRecommendStatusQuery.Send(Net, accIDs));

    public static NetAsyncOperation<Dictionary<int, KSAccountInfo>> GetAccountStatus(List<int> accIDs) =>
        Ask(ref aAccountStatus, Up.NetGetAccountStatus.Send(Net, accIDs));

    public static NetAsyncOperation<int> MailCount() => Ask(ref aMailCount, Up.NetMailCount.Send(Net, AccountID));

    public static NetAsyncOperation<KSMailContent> MailList(ushort offset, ushort count, bool ascending) =>
        Ask(ref aMailList, Up.NetMailList.Send(Net, AccountID, offset, count, ascending));

    public static NetAsyncOperation<KSMailAttachment> MailReceive(ulong mailID) =>
        Ask(ref aMailReceive, Up.NetMailReceive.Send(Net, AccountID, mailID));

    /// <summary>Has no answer: the next state of the account brings the name, or still the old one.</summary>
    public static void SetPlayerName(string name) => Up.SetPlayerName.Send(Net, name);

    public static NetAsyncOperation RedeemCode(string redeemCode) => Ask(ref aRedeemCode, Up.NetRedeemCode.Send(Net, redeemCode));

    private static void NetLeaderboardGetAck(KSLeaderboardInfo board)
    {
        if (board.Current.Count + board.Previous.Count > 0)
        {
            if (!LeaderboardInfo.TryGetValue(LeaderboardTypeCache, out var places)) LeaderboardInfo.Add(LeaderboardTypeCache, places = []);
            places[LeaderboardLocationCache] = board;
        }
        Settle(aLeaderboardGet);
    }

    private static void NetQueryFriendshipStatusAck(ErrorCode errorCode, int manual, int facebook, int line, int weChat)
    {
        if (errorCode == ErrorCode.SUCCEED)
            (newlyManuallyAddedFriendCount, newlyFacebookFriendCount, newlyLINEFriendCount, newlyWeChatFriendCount) =
                (manual, facebook, line, weChat);
        Settle(aQueryFriendshipStatus, errorCode);
    }

    private static void NetRecommendInfoAck(ErrorCode errorCode, int newCount, int rewardCount, int totalCount, Sync sync)
    {
        Settle(aRecommendInfo, errorCode, new(newCount, rewardCount, totalCount), sync);
        if (errorCode == ErrorCode.SUCCEED) Tell(view => view.InvitationRewards(rewardCount));
    }

    private static void NetRecommendSetAck(ErrorCode errorCode, Sync sync)
    {
        sync.sync();
        Prefs.Delete(KSGlobalDefine.PLAYERPREFS_DL_INVITATION_SRC_ACCOUNT);
        Prefs.Delete(KSGlobalDefine.PLAYERPREFS_DL_INVITATION_METHOD);
        Prefs.Save();
        Settle(aRecommendSet, errorCode);
    }

    private static void NetMailReceiveAck(ErrorCode errorCode, int accID, KSMailAttachment attachments, Sync sync) =>
        Settle(aMailReceive, errorCode, attachments, sync);

    private static void NetNetQueryFriendsAck(int totalCount, List<KSFriendListView> friends, ErrorCode errorCode, Sync sync) =>
        Settle(aQueryFriends, errorCode, friends, sync);

    private static void NetGetPlayerDetailAck(ErrorCode errorCode, KSPlayerView player, Sync sync) =>
        Settle(aGetPlayerDetail, errorCode, player, sync);

    private static void NetRecommendsGetAck(ErrorCode errorCode, List<KSRecommendView> friends, Sync sync) =>
        Settle(aRecommendsGet, errorCode, friends, sync);

    private static void NetRecommendReceiveAck(ErrorCode errorCode, Sync sync) => Settle(aRecommendReceive, errorCode, sync);
    private static void NetRecommendDelAck(ErrorCode errorCode, Sync sync) => Settle(aRecommendDel, errorCode, sync);

    private static void NetRecommendStatusQueryAck(ErrorCode errorCode, Dictionary<int, KSRecommendInfo> accID2Info) =>
        Settle(aRecommendStatusQuery, errorCode, accID2Info);

    private static void NetGetAccountStatusAck(ErrorCode errorCode, Dictionary<int, KSAccountInfo> accID2Info) =>
        Settle(aAccountStatus, errorCode, accID2Info);

    private static void NetMailCountAck(ErrorCode errorCode, int accID, ushort newCount, ushort totalCount) =>
        Settle(aMailCount, errorCode, newCount);

    private static void NetMailListAck(ErrorCode errorCode, int accID, KSMailContent mailContents) =>
        Settle(aMailList, errorCode, mailContents);

    private static void NetRedeemCodeAck(ErrorCode errorCode) => Settle(aRedeemCode, errorCode);
    private static void NetInGameMsgAck(EInGameMsgType type, string msg) => Tell(view => view.MessagePushed(msg));

    private static void ForgetCommunity()
    {
        LeaderboardInfo.Clear();
        newlyManuallyAddedFriendCount = newlyFacebookFriendCount = newlyLINEFriendCount = newlyWeChatFriendCount = GuildOnline = 0;
    }
}

/// <summary>How many friends the player has invited: new ones, those with a reward, all.</summary>
public readonly record struct SRecommendGuideInfo(int NewCount, int RewardCount, int TotalCount);
