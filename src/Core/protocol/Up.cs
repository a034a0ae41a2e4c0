using AutoGen;

namespace Quorvex;

/// <summary>
/// Every operation that the client sends. A row's name is that of the method which receives it, its types are the wire, and
/// the comment names the fields.
/// </summary>
public static class Up
{
    // Log-in and account
    public static readonly Op<RequestID, int, string, string, string, string, string, string, string, string, string> NetLogin = new(101); // request, ABVersion, log-in text, eight unused
    public static readonly Op<string, PlatformType, string, SocialIDType, string> NetBindAccountTransferCode = new(105); // transcode, platform, device, mSocialtype, mSocailid
    public static readonly Op<string, string, SocialIDType, string> NetGetRCode = new(107); // device, address, mSocialtype, mSocailid
    public static readonly Op<ushort, string, string, string> NetMemberLogin = new(109); // PROTOCOL_VERSION, log-in text, two unused
    public static readonly Op<ushort, SocialIDType, string> NetGetSocialInfo = new(111); // PROTOCOL_VERSION, social_type, social_id
    public static readonly Op NetGetPlayerInfo = new(203);
    public static readonly Op<QXNetUpdateDeck> UpdateDeck = new(205);
    public static readonly Op<string> SetPlayerName = new(206);
    public static readonly Op<int> NetGetPlayerUpdateInfo = new(215); // accID
    public static readonly Op<List<int>> NetGetAccountStatus = new(265); // accIDs
    public static readonly Op<List<byte>, List<byte>, List<byte>> NetApplyAccountTransfer = new(297); // account, code, device: all scrambled
    public static readonly Op<string, string> NetAmazonGameOnSessionUpdate = new(423); // playerToken, sessionId

    // Matches and their records
    public static readonly Op<int, MatchType, RequestID> NetMatchRequest = new(201); // ABVersion, type, request
    public static readonly Op<int, int> NetQueryUnfinishedGame = new(211); // matchId, ABVersion
    public static readonly Op NetCancelMatch = new(217);
    public static readonly Op<GameRecordListType, int, int> NetGetGameRecordList = new(218); // listType, arena, ABVersion
    public static readonly Op<int, RequestID> NetGetGameRecord = new(220); // record, request
    public static readonly Op<int, double> NetUploadBrilliantScore = new(235); // MatchID, BrilliantScore
    public static readonly Op<List<int>> NetSyncGameRecords = new(269); // ids
    public static readonly Op NetMatchStart = new(304);
    public static readonly Op<int, int, string> NetMatchCheckIn = new(315); // accID, MatchID, Token
    public static readonly Op<AudienceAction> NetMatchAudienceAction = new(520);

    // Cards, chests, shop and season
    public static readonly Op<int> NetCardEvolution = new(222); // cardID
    public static readonly Op<int, EChestUnlockMode> NetUnlockChest = new(224); // chestID, mode
    public static readonly Op NetGetServerTimestamp = new(229);
    public static readonly Op<EShopType> NetGetShops = new(231);
    public static readonly Op NetGetChestInfo = new(233);
    public static readonly Op NetSeasonRenew = new(238);
    public static readonly Op<EShopType, int, int> NetBuyShopItem = new(240); // shopType, id, num
    public static readonly Op<SynthEvent> NetSynthesis = new(242);
    public static readonly Op<int> NetActivateSpecialAbility = new(244); // cardID
    public static readonly Op<int> NetShopBuyResource = new(246); // gold wanted
    public static readonly Op<int> NetTutorialChest = new(249); // chestID
    public static readonly Op<EShopType, int, int> NetBuyShopNTDItem = new(251); // shopType, id, num
    public static readonly Op<int> NetOpenStreakWinChest = new(267); // StreakChest
    public static readonly Op<ESeasonRewardType, int> NetSeasonReward = new(271); // type, chooseIdx
    public static readonly Op<int, EChestSpeedUpMode> NetSpeedUpUnlockChest = new(273); // chestID, mode
    public static readonly Op<bool> NetGetLoginReward = new(424); // IsGetNewbieReward
    public static readonly Op<int, int> NetQueryAdRewards = new(426); // accID, rewardType
    public static readonly Op<EFortuneWheelType> NetFortuneWheelExec = new(554);
    public static readonly Op<Dictionary<CoreID, int>> NetSale = new(556); // cid2Num
    public static readonly Op NetGetLimitInfo = new(558);
    public static readonly Op<int> NetFinishAchievement = new(561); // id
    public static readonly Op<ESaveForAdsType> NetFinishRewardedVideoAd = new(563);
    public static readonly Op<int> NetAchievementReceiveReward = new(623); // achievementID

    // Purchases with real money
    public static readonly Op<int, uint, string, string, string, EShopType, int, int> NetworkSendBillingReceipt = new(417); // accId, billingType, receipt, token, restore mark, type, itemID, num
    public static readonly Op<int, uint, string, string> NetworkSendBillingSubscriptionReceipt = new(421);
    public static readonly Op<int> NetworkGenIAPPayload = new(5017);

    // Leagues
    public static readonly Op<string, string, string, uint, uint, uint, string> NetLeagueCreate = new(470); // title, desc, groupNames, startTime, durationType, scaleType, password
    public static readonly Op<string, int> NetLeagueQuery = new(472); // keyword, leagueID
    public static readonly Op<int, uint, uint> NetLeaguePlayerQuery = new(474); // leagueID, offset, count
    public static readonly Op<int, uint, string> NetLeagueJoin = new(476); // leagueID, grpIdx, password
    public static readonly Op<bool> NetLeagueGetReward = new(478); // redeem
    public static readonly Op<byte, string, string, uint, uint, string> NetLeagueEditInfo = new(480); // flags, desc, groupNames, preparingSecs, durationType, password
    public static readonly Op<int> NetLeagueQueryPrizeDetail = new(482); // leaugeID

    // Invitations to a match
    public static readonly Op<int, EGameType, int> NetMatchInvite = new(530); // ABVersion, gameType, tarID
    public static readonly Op NetMatchInviteCancel = new(532);
    public static readonly Op<int> NetMatchInvited = new(534); // ABVersion
    public static readonly Op NetMatchInvitedCancel = new(536);
    public static readonly Op NetMatchInviteNotify = new(538);
    public static readonly Op NetMatchInviteWaitMatchedCancel = new(540);

    // Other players, friends and referrals
    public static readonly Op<ELeaderboardType, ELeaderboardLocation> NetLeaderboardGet = new(236); // type, location
    public static readonly Op<int> NetGetPlayerDetail = new(254); // accID
    public static readonly Op NetRecommendInfo = new(256);
    public static readonly Op<int, string> NetRecommendSet = new(258); // accID, info
    public static readonly Op<int> NetRecommendReceive = new(260); // target
    public static readonly Op<int, int> NetRecommendsGet = new(262); // start, count
    public static readonly Op<int> NetRecommendDel = new(550); // accID
    public static readonly Op<List<int>> NetRecommendStatusQuery = new(552); // accIDs
    public static readonly Op<FriendsQueryFilter, uint, uint> NetQueryFriends = new(609); // filter, offset, count
    public static readonly Op<uint> NetQueryFriendshipStatus = new(636); // epochSeconds
    public static readonly Op<string> NetSocialBind = new(654);
    public static readonly Op<string> NetSocialUnbind = new(655);

    // Mail and codes
    public static readonly Op<int> NetMailCount = new(615); // accID
    public static readonly Op<int, ushort, ushort, bool> NetMailList = new(617); // accID, offset, count, ascending
    public static readonly Op<int, ulong> NetMailReceive = new(619); // accID, mailID
    public static readonly Op<string> NetRedeemCode = new(632); // redeemCode

    // Guilds
    public static readonly Op<int, string, string, string, string, EGuildAllowWay, int, int> NetGuildCreate = new(701); // accID, name, icon, iconBack, desc, allowWay, trophyMin, locationID
    public static readonly Op<int, CoreID> NetGuildJoin = new(703); // accID, guild
    public static readonly Op<int, CoreID> NetGuildDrop = new(705); // accID, member
    public static readonly Op<int, CoreID, EGuildIdentity> NetGuildChangeRole = new(707); // accID, member, identity
    public static readonly Op<int> NetQueryRecommendGuilds = new(709); // accID
    public static readonly Op<int, string> NetSearchGuild = new(711); // accID, name
    public static readonly Op<int, CoreID> NetQueryGuildInfo = new(713); // accID, guild
    public static readonly Op<int, CoreID, bool> NetAllowJoinGuild = new(715); // accID, applicant, isAccept
    public static readonly Op<int, EGuildAllowWay> NetGuildChangeAllowWay = new(717); // accID, allowWay
    public static readonly Op<int, EGuildChatOperation, string> NetGuildChat = new(719); // accID, operation, msg
    public static readonly Op<int, string, string> NetGuildChangeFlag = new(725); // accID, icon, iconBack
    public static readonly Op<int> NetGuildDonateRequest = new(730); // cardID
    public static readonly Op<int, int, int> NetGuildDonate = new(731); // the member's accID, cardID, number
    public static readonly Op NetGuildDonateReceive = new(732);
    public static readonly Op<int, string> NetGuildChangeDesc = new(734); // accID, desc
    public static readonly Op<int, int> NetGuildChangeTrophyMin = new(736); // accID, trophyMin
    public static readonly Op<int, int> NetGuildChangeLocation = new(738); // accID, location
    public static readonly Op NetGuildChestReceive = new(740);
    public static readonly Op<int, EGameType> NetGuildMatchInvite = new(742); // ABVersion, gameType
    public static readonly Op NetGuildMatchInviteCancel = new(743);
    public static readonly Op<int, int> NetGuildMatchInviteJoin = new(744); // ABVersion, roomID
    public static readonly Op<int> NetGuildShare = new(745); // matchID

    // The connection, computer players, checkers of matches, and the log
    public static readonly Op NetPing = new(1000);
    public static readonly Op<int> NetAIBotCheckIn = new(1100);
    public static readonly Op<int, bool> NetMatchValidatorRequestAck = new(1201);
    public static readonly Op NetMatchValidatorWaiting = new(1204);
    public static readonly Op<string, int, int, string, string, string, string, string, int, int> NetRedisLog = new(6000); // log, accID, kind, five texts, two values
}
