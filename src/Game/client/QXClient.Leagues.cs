/*
 * Creates, finds, joins and edits leagues, and fetches their players, rewards and prize details.
 * Lists reach the waiting caller as the data of his request, while rewards and prize details are
 * left in static properties, to be read once the operation has succeeded. Those properties are
 * cleared when a new request is made and filled only by an answer that is still awaited.
 */
using Sync = Quorvex.MultiCoreObjectProxySync;

namespace Quorvex.Game;

/// <summary>Leagues that players run themselves.</summary>
public static partial class QXClient
{
    private static AsyncEventSimple? aSyncLeagueCreate, aSyncLeagueJoin, aSyncLeagueGetReward, aSyncLeagueEditInfo, aSyncLeagueQueryPrizeDetail;
    private static AsyncEvent<List<KSLeagueView>>? aSyncLeagueQuery;
    private static AsyncEvent<List<KSLeaguePlayerView>>? aSyncLeaguePlayerQuery;

    // What the last finished league brought.
    public static int LeagueRank { get; private set; } = -1;
    public static int LeaguePrize { get; private set; }
    public static int LeagueGroupPrize { get; private set; }

    /// <summary>
    /// These four read 0 and empty both before an answer and after a failure, so only the error of
    /// the operation tells a league without prizes from a failed query.
    /// </summary>
    public static int LeaguePrizeDetail_ParticipantCnt { get; private set; }
    public static int LeaguePrizeDetail_TotalPrize { get; private set; }
    public static int LeaguePrizeDetail_GroupPrize { get; private set; }
    public static string LeaguePrizeDetail_DetailJSON { get; private set; } = "";

    public static NetAsyncOperation CreateLeague(
        string title, string desc, string groupNames, uint startTime, uint durationType, uint scaleType, string password) =>
        Ask(ref aSyncLeagueCreate, Up.NetLeagueCreate.Send(Net, title, desc, groupNames, startTime, durationType, scaleType, password));

    /// <summary>
    /// The three public forms send the same message and share one field. An empty keyword with 0
    /// asks for recommendations, so QueryLeague(0) and QueryLeague("") send just what this does.
    /// </summary>
    public static NetAsyncOperation<List<KSLeagueView>> QueryRecommendedLeague() => QueryLeague("", 0);
    public static NetAsyncOperation<List<KSLeagueView>> QueryLeague(int leagueID) => QueryLeague("", leagueID);
    public static NetAsyncOperation<List<KSLeagueView>> QueryLeague(string keyword) => QueryLeague(keyword, 0);

    /// <summary>
    /// Offset and count go out unchanged, and nothing here joins the sections: each answer is the
    /// data of its own request.
    /// </summary>
    public static NetAsyncOperation<List<KSLeaguePlayerView>> QueryLeaguePlayer(int leagueID, uint offset, uint count) =>
        Ask(ref aSyncLeaguePlayerQuery, Up.NetLeaguePlayerQuery.Send(Net, leagueID, offset, count));

    public static NetAsyncOperation JoinLeague(int leagueID, uint grpIdx, string password) =>
        Ask(ref aSyncLeagueJoin, Up.NetLeagueJoin.Send(Net, leagueID, grpIdx, password));

    /// <summary>
    /// The old result is cleared first, so that after a failure the rank reads -1 and not the place
    /// from an earlier league.
    /// </summary>
    public static NetAsyncOperation GetLeagueReward(bool redeem)
    {
        (LeagueRank, LeaguePrize, LeagueGroupPrize) = (-1, 0, 0);
        return Ask(ref aSyncLeagueGetReward, Up.NetLeagueGetReward.Send(Net, redeem));
    }

    public static NetAsyncOperation QueryLeaguePrizeDetail(int leaugeID)
    {
        SetPrizes(0, 0, 0, "");
        return Ask(ref aSyncLeagueQueryPrizeDetail, Up.NetLeagueQueryPrizeDetail.Send(Net, leaugeID));
    }

    /// <summary>
    /// The flags travel as one byte, so a flag above 0x80 would not arrive: 0x100 cast to byte
    /// gives 0.
    /// </summary>
    public static NetAsyncOperation EditLeagueInfo(
        EditLeagueInfoFlag flags, string desc, string groupNames, uint preparingSecs, uint durationType, string password) =>
        Ask(ref aSyncLeagueEditInfo, Up.NetLeagueEditInfo.Send(Net, (byte)flags, desc, groupNames, preparingSecs, durationType, password));

    private static NetAsyncOperation<List<KSLeagueView>> QueryLeague(string keyword, int leagueID) =>
        Ask(ref aSyncLeagueQuery, Up.NetLeagueQuery.Send(Net, keyword, leagueID));

    private static void NetLeagueCreateAck(ErrorCode errorCode, Sync sync) => Settle(aSyncLeagueCreate, errorCode, sync);
    private static void NetLeagueJoinAck(ErrorCode errorCode, Sync sync) => Settle(aSyncLeagueJoin, errorCode, sync);
    private static void NetLeagueEditInfoAck(ErrorCode errorCode) => Settle(aSyncLeagueEditInfo, errorCode);

    private static void NetLeagueQueryAck(List<KSLeagueView> leagues, ErrorCode errorCode, Sync sync) =>
        Settle(aSyncLeagueQuery, errorCode, leagues, sync);

    private static void NetLeaguePlayerQueryAck(List<KSLeaguePlayerView> players, ErrorCode errorCode, Sync sync) =>
        Settle(aSyncLeaguePlayerQuery, errorCode, players, sync);

    private static void NetLeagueGetRewardAck(int rank, int prize, int grpPrize, ErrorCode errorCode, Sync sync)
    {
        // An answer to a request that was given up must not fill the properties: if rank 3 comes
        // too late, LeagueRank stays -1. The test stands before Settle because a settled request
        // no longer waits. Settle gets the sync object in either case.
        if (errorCode == ErrorCode.SUCCEED && aSyncLeagueGetReward is { isWaiting: true })
            (LeagueRank, LeaguePrize, LeagueGroupPrize) = (rank, prize, grpPrize);
        Settle(aSyncLeagueGetReward, errorCode, sync);
    }

    private static void NetLeagueQueryPrizeDetailAck(int participantsCnt, int totalPrize, int grpPrize, string detailJSON, ErrorCode errorCode)
    {
        // As with the reward, a late answer is ignored, so the cleared values stay until somebody
        // asks again.
        if (errorCode == ErrorCode.SUCCEED && aSyncLeagueQueryPrizeDetail is { isWaiting: true })
            SetPrizes(participantsCnt, totalPrize, grpPrize, detailJSON);
        Settle(aSyncLeagueQueryPrizeDetail, errorCode);
    }

    /// <summary>
    /// Sets the four values in one go, so that they come from the same answer; clearing them takes
    /// this way too.
    /// </summary>
    private static void SetPrizes(int participants, int total, int group, string detail) =>
        (LeaguePrizeDetail_ParticipantCnt, LeaguePrizeDetail_TotalPrize, LeaguePrizeDetail_GroupPrize, LeaguePrizeDetail_DetailJSON) =
        (participants, total, group, detail);

    /// <summary>
    /// Clears results only. Requests still waiting are not ended here.
    /// </summary>
    private static void ForgetLeagues()
    {
        (LeagueRank, LeaguePrize, LeagueGroupPrize) = (-1, 0, 0);
        SetPrizes(0, 0, 0, "");
    }
}
