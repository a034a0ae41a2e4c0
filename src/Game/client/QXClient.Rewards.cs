using Sync = Quorvex.MultiCoreObjectProxySync;

namespace Quorvex.Game;

/// <summary>What the game gives: seasons, calendars, wheel, videos, achievements. And the server's time.</summary>
public static partial class QXClient
{
    private static AsyncEventSimple? aSeasonRenew, aSeasonReward, aLoginRewardReceive, aNetFinishRewardedVideoAdReceive;
    private static AsyncEventSimple? aAchivementReceiveReward, aFinishAchievement, aGetServerTimestamp, aPingPong;
    private static AsyncEvent<List<KSFortuneWheelResult>>? aFortuneWheelExec;
    private static AsyncEvent<KSAdRewards>? aQueryAdRewards;

    private static double serverTold;

    /// <summary>Unix seconds, when the server was last asked.</summary>
    public static long ServerTimestamp { get; private set; }

    /// <summary>The server's clock, which has run on since it last told the time.</summary>
    public static DateTime ServerNow => KSChestConfigDataCenter.ConvertTimestamp(ServerTimestamp).AddSeconds(Clock.Real - serverTold);

    /// <summary>What a video would give for the last match; the result screen sets and clears it.</summary>
    public static KSAdRewards? lastPreviewAdRewards { get; set; }

    public static NetAsyncOperation SeasonRenew() => Ask(ref aSeasonRenew, Up.NetSeasonRenew.Send(Net));

    public static NetAsyncOperation SeasonReward(ESeasonRewardType type, int chooseIdx) =>
        Ask(ref aSeasonReward, Up.NetSeasonReward.Send(Net, type, chooseIdx));

    public static NetAsyncOperation LoginRewardSync(bool IsGetNewbieReward) =>
        Ask(ref aLoginRewardReceive, Up.NetGetLoginReward.Send(Net, IsGetNewbieReward));

    public static NetAsyncOperation<List<KSFortuneWheelResult>> FortuneWheelExec(EFortuneWheelType type) =>
        Ask(ref aFortuneWheelExec, Up.NetFortuneWheelExec.Send(Net, type));

    public static NetAsyncOperation<KSAdRewards> QueryAdRewards(int accID, int rewardType) =>
        Ask(ref aQueryAdRewards, Up.NetQueryAdRewards.Send(Net, accID, rewardType));

    public static NetAsyncOperation RewardedVideoAdSync(ESaveForAdsType AdsType) =>
        Ask(ref aNetFinishRewardedVideoAdReceive, Up.NetFinishRewardedVideoAd.Send(Net, AdsType));

    public static NetAsyncOperation AchievementReceiveReward(int achievementID) =>
        Ask(ref aAchivementReceiveReward, Up.NetAchievementReceiveReward.Send(Net, achievementID));

    public static NetAsyncOperation FinishAchievement(int id) => Ask(ref aFinishAchievement, Up.NetFinishAchievement.Send(Net, id));

    public static NetAsyncOperation GetServerTimestamp() => Ask(ref aGetServerTimestamp, Up.NetGetServerTimestamp.Send(Net));

    /// <summary>Fails at once without a connection.</summary>
    public static NetAsyncOperation Ping()
    {
        var isSent = Up.NetPing.Send(Net);
        var waiting = Ask(ref aPingPong, isSent);
        if (!isSent) Settle(aPingPong, ErrorCode.FAILED);
        return waiting;
    }

    private static void NetSeasonRenewAck(ErrorCode errorCode, Sync sync) => Settle(aSeasonRenew, errorCode, sync);
    private static void NetSeasonRewardAck(ErrorCode errorCode, Sync sync) => Settle(aSeasonReward, errorCode, sync);
    private static void NetGetLoginRewardAck(ErrorCode errorCode, Sync sync) => Settle(aLoginRewardReceive, errorCode, sync);

    private static void NetQueryAdRewardsAck(ErrorCode errorCode, KSAdRewards adRewards) =>
        Settle(aQueryAdRewards, errorCode, adRewards);

    private static void NetPong() => Settle(aPingPong);

    private static void NetFortuneWheelExecAck(ErrorCode errorCode, List<KSFortuneWheelResult> results, Sync sync) =>
        Settle(aFortuneWheelExec, errorCode, results, sync);

    private static void NetFinishRewardedVideoAdAck(ErrorCode errorCode, Sync sync) =>
        Settle(aNetFinishRewardedVideoAdReceive, errorCode, sync);

    private static void NetAchievementReceiveRewardAck(ErrorCode errorCode, Sync sync)
    {
        Settle(aAchivementReceiveReward, errorCode, sync);
        if (errorCode == ErrorCode.SUCCEED) Tell(static view => view.AchievementRewarded());
    }

    private static void NetFinishAchievementAck(ErrorCode errorCode, int id, Sync sync)
    {
        Settle(aFinishAchievement, errorCode, sync);
        // The visit to the page has been reported.
        if (AutoGen.AchievementEntity.Resolve(id) is { } entity &&
            AutoGen.Achievement.Resolve(entity.Template) is { Keyword: KSGlobalDefine.ACHIEVEMENT_FACEBOOK_LIKE or KSGlobalDefine.ACHIEVEMENT_TWITTER_FOLLOW } done)
            Prefs.Delete("Achievement" + done.Keyword);
    }

    private static void NetGetServerTimestampAck(long timestamp)
    {
        (ServerTimestamp, serverTold) = (timestamp, Clock.Real);
        Settle(aGetServerTimestamp);
    }
}
