/*
 * Lists the messages that go from server to client as static fields, each tying a wire number to
 * the types of its payload in the order they are carried. Many rows answer a row of Up with the
 * next number, as 204 answers 203, but some pairs break that pattern and some rows have no request
 * of their own. Where a row carries a Sync it stands last, while the place of ErrorCode differs
 * from row to row. A changed number, type or order changes the wire, so both ends must change
 * together.
 */
using AutoGen;
using Sync = Quorvex.MultiCoreObjectProxySync;

namespace Quorvex;

/// <summary>Every operation that the server sends, in the manner of <see cref="Up"/>.</summary>
public static class Down
{
    // Log-in and account
    public static readonly Op<ErrorCode, List<byte>, List<byte>> NetBindAccountTransferCodeAck = new(106); // errorCode, AccountData, RCodeData
    /// <summary>
    /// The text comes before ErrorCode here, while in NetMemberLoginAck ErrorCode leads. Take the
    /// order from the row, not from its neighbours.
    /// </summary>
    public static readonly Op<string, ErrorCode, uint> NetGetRCodeAck = new(108); // rcode, result, serviceAvailableTime
    public static readonly Op<ErrorCode, string, ushort, uint> NetMemberLoginAck = new(110); // result, lobbyaddr, lobbyport, serviceAvailableTime
    /// <summary>
    /// corr_accid and corr_acclv are both int and stand side by side, so swapping them still
    /// compiles and only shows as wrong values at the other end.
    /// </summary>
    public static readonly Op<ErrorCode, uint, int, int, string> NetGetSocialInfoAck = new(112); // result, serviceAvailableTime, corr_accid, corr_acclv, corr_name
    public static readonly Op<int, Sync> NetGetPlayerInfoAck = new(204); // AccId
    /// <summary>
    /// Has the same payload as NetGetPlayerInfoAck, so only the number, 216 against 204, tells the
    /// two answers apart.
    /// </summary>
    public static readonly Op<int, Sync> NetGetPlayerUpdateInfoAck = new(216); // AccId
    /// <summary>
    /// Up.NetLogin, Up.NetMatchRequest and Up.NetGetGameRecord each carry a RequestID. Giving one
    /// back beside the ErrorCode lets a single row answer requests of different kinds.
    /// </summary>
    public static readonly Op<RequestID, ErrorCode> NetUniversalRequestAck = new(221);
    /// <summary>
    /// Answers Up.UpdateDeck, whose number is 205. The next number, 206, is already
    /// Up.SetPlayerName, so this pair cannot be found by adding one.
    /// </summary>
    public static readonly Op NetUpdateDeckAck = new(253);
    public static readonly Op<ErrorCode, Dictionary<int, KSAccountInfo>> NetGetAccountStatusAck = new(266); // errorCode, accID2Info
    /// <summary>
    /// The code is a list of bytes and not a string, which is the form that Cipher.Scramble yields:
    /// one byte for each character.
    /// </summary>
    public static readonly Op<ErrorCode, uint, List<byte>> NetApplyAccountTransferAck = new(298); // errorCode, ttl, transferCode
    public static readonly Op NetUserKickAck = new(560);

    // Matches and their records
    public static readonly Op<QXNetGameServerInfo> NetMatchedAck = new(202);
    /// <summary>
    /// The payload is one object, so a new field belongs in that type and this row stays as it is.
    /// </summary>
    public static readonly Op<QXNetQueryUnfinishedGameAck> NetQueryUnfinishedGameAck = new(212);
    public static readonly Op<Sync> NetGetGameRecordListAck = new(219);
    public static readonly Op<ErrorCode, Sync> NetSyncGameRecordsAck = new(270);
    public static readonly Op<QXNetMatchStart> NetMatchStartAck = new(305);
    /// <summary>
    /// iTrophyDiff is a signed int, so it can carry a loss as well as a gain.
    /// </summary>
    public static readonly Op<int, bool, KSDropResult> NetMatchOverAck = new(317); // iTrophyDiff, hasError, dropResult
    public static readonly Op<byte, byte> NetMatchPlayerConnectionStateChanged = new(519); // playerID, state
    /// <summary>
    /// Up.NetMatchAudienceAction has the number 520 too, with the same payload. A number is unique
    /// only within its direction, so a lookup must know which way the message travels.
    /// </summary>
    public static readonly Op<AudienceAction> NetMatchRecvAudienceAction = new(520);
    public static readonly Op<BattleProperty, int> NetMatchPropertyChanged = new(521); // property, value

    // Cards, chests, shop and season
    public static readonly Op<ErrorCode, Sync> NetUnlockChestAck = new(225);
    /// <summary>
    /// Answers Up.NetCardEvolution, number 222, five below this one.
    /// </summary>
    public static readonly Op<ErrorCode, Sync> NetCardEvolutionAck = new(227);
    /// <summary>
    /// Four ints and then three lists of lists stand in a row. Swapping two of the same type
    /// compiles, but then stone, for example, is read where resource was meant.
    /// </summary>
    public static readonly Op<ErrorCode, int, int, int, int, List<List<int>>, List<List<int>>, List<List<int>>, List<ESubscriptionContent>, Sync> NetOpenChestAck = new(228); // errorCode, chestID, resource, stone, bonus, chipInfo, materialInfo, cardInfo, contents
    public static readonly Op<long> NetGetServerTimestampAck = new(230); // timestamp
    public static readonly Op<ErrorCode, List<QXShop>, Sync> NetGetShopsAck = new(232);
    public static readonly Op<ErrorCode, Sync> NetGetChestInfoAck = new(234);
    public static readonly Op<ErrorCode, Sync> NetSeasonRenewAck = new(239);
    public static readonly Op<ErrorCode, Sync> NetBuyShopItemAck = new(241);
    public static readonly Op<ErrorCode, Sync> NetSynthesisAck = new(243);
    public static readonly Op<ErrorCode, Sync> NetActivateSpecialAbilityAck = new(245);
    public static readonly Op<ErrorCode, Sync> NetShopBuyResourceAck = new(247);
    public static readonly Op<ErrorCode, Sync> NetTutorialChestAck = new(250);
    /// <summary>
    /// Unlike NetBuyShopItemAck, this answer brings a text and no Sync, so it carries no change to
    /// the player's data by that way.
    /// </summary>
    public static readonly Op<ErrorCode, string> NetBuyShopNTDItemAck = new(252); // errorCode, payload
    public static readonly Op<ErrorCode, Sync> NetOpenStreakWinChestAck = new(268);
    public static readonly Op<ErrorCode, Sync> NetSeasonRewardAck = new(272);
    public static readonly Op<ErrorCode, Sync> NetSpeedUpUnlockChestAck = new(274);
    public static readonly Op<ErrorCode, Sync> NetGetLoginRewardAck = new(425);
    public static readonly Op<ErrorCode, KSAdRewards> NetQueryAdRewardsAck = new(427);
    public static readonly Op<ErrorCode, List<KSFortuneWheelResult>, Sync> NetFortuneWheelExecAck = new(555);
    public static readonly Op<ErrorCode, Sync> NetSaleAck = new(557);
    public static readonly Op<ErrorCode, List<KSLimitInfo>> NetGetLimitInfoAck = new(559);
    /// <summary>
    /// The id has the type of the one that Up.NetFinishAchievement sends, so an answer can be
    /// matched to its achievement. NetAchievementReceiveRewardAck answers a different request, 623,
    /// and has no id.
    /// </summary>
    public static readonly Op<ErrorCode, int, Sync> NetFinishAchievementAck = new(562); // errorCode, id
    public static readonly Op<ErrorCode, Sync> NetFinishRewardedVideoAdAck = new(564);
    public static readonly Op<ErrorCode, Sync> NetAchievementReceiveRewardAck = new(624);

    // Purchases with real money
    public static readonly Op<int, string, uint, string, EShopType, int, int, bool, string, ErrorCode, Sync> NetworkSendBillingReceiptAck = new(418); // accId, productId, billingType, purchaseToken, type, itemID, num, subsRestore, dummyinfo, errorCode
    /// <summary>
    /// ErrorCode is second here but tenth in NetworkSendBillingReceiptAck, so code for one receipt
    /// answer cannot read the other.
    /// </summary>
    public static readonly Op<string, ErrorCode, Sync> NetworkSendBillingSubscriptionReceiptAck = new(422); // dummyinfo, errorCode
    public static readonly Op<int, string> NetworkGenIAPPayloadAck = new(5018); // accId, purchaseToken

    // Leagues
    public static readonly Op<ErrorCode, Sync> NetLeagueCreateAck = new(471);
    /// <summary>
    /// The list comes before ErrorCode, as in NetLeaguePlayerQueryAck, while the create and join
    /// answers start with ErrorCode.
    /// </summary>
    public static readonly Op<List<KSLeagueView>, ErrorCode, Sync> NetLeagueQueryAck = new(473);
    public static readonly Op<List<KSLeaguePlayerView>, ErrorCode, Sync> NetLeaguePlayerQueryAck = new(475);
    public static readonly Op<ErrorCode, Sync> NetLeagueJoinAck = new(477);
    public static readonly Op<int, int, int, ErrorCode, Sync> NetLeagueGetRewardAck = new(479); // rank, prize, grpPrize, errorCode
    public static readonly Op<ErrorCode> NetLeagueEditInfoAck = new(481);
    public static readonly Op<int, int, int, string, ErrorCode> NetLeagueQueryPrizeDetailAck = new(483); // participantsCnt, totalPrize, grpPrize, detailJSON, errorCode

    // Invitations to a match
    public static readonly Op<ErrorCode, EGameType, int, string, EAccountStatus> NetMatchInviteAck = new(531); // errorCode, gameType, tarID, playerName, status
    public static readonly Op<ErrorCode> NetMatchInviteCancelAck = new(533);
    public static readonly Op<ErrorCode, EGameType> NetMatchInvitedAck = new(535);
    public static readonly Op<ErrorCode> NetMatchInvitedCancelAck = new(537);
    /// <summary>
    /// The first five types are those of NetMatchInviteAck in the same order; race and cards are
    /// added behind them.
    /// </summary>
    public static readonly Op<ErrorCode, EGameType, int, string, EAccountStatus, int, List<int>> NetMatchInviteNotifyAck = new(539); // errorCode, gameType, accID, playerName, status, race, cards
    public static readonly Op<ErrorCode> NetMatchInviteWaitMatchedCancelAck = new(541);

    // Other players, friends and referrals
    public static readonly Op<KSLeaderboardInfo> NetLeaderboardGetAck = new(237);
    public static readonly Op<ErrorCode, KSPlayerView, Sync> NetGetPlayerDetailAck = new(255);
    public static readonly Op<ErrorCode, int, int, int, Sync> NetRecommendInfoAck = new(257); // errorCode, newCount, rewardCount, totalCount
    public static readonly Op<ErrorCode, Sync> NetRecommendSetAck = new(259);
    public static readonly Op<ErrorCode, Sync> NetRecommendReceiveAck = new(261);
    public static readonly Op<ErrorCode, List<KSRecommendView>, Sync> NetRecommendsGetAck = new(263);
    /// <summary>
    /// KSGuildChatCenter.ToBanner builds a text from an EInGameMsgType, the same type that stands
    /// first here.
    /// </summary>
    public static readonly Op<EInGameMsgType, string> NetInGameMsgAck = new(264); // type, msg
    public static readonly Op<ErrorCode, Sync> NetRecommendDelAck = new(551);
    public static readonly Op<ErrorCode, Dictionary<int, KSRecommendInfo>> NetRecommendStatusQueryAck = new(553); // errorCode, accID2Info
    /// <summary>
    /// totalCount is separate from the length of the list, because Up.NetQueryFriends asks for one
    /// page by offset and count. With 50 friends and a count of 20, the two numbers differ.
    /// </summary>
    public static readonly Op<int, List<KSFriendListView>, ErrorCode, Sync> NetNetQueryFriendsAck = new(610); // totalCount, friends, errorCode
    public static readonly Op<ErrorCode, int, int, int, int> NetQueryFriendshipStatusAck = new(637); // errorCode, then new friends: by hand, Facebook, LINE, WeChat

    // Mail and codes
    public static readonly Op<ErrorCode, int, ushort, ushort> NetMailCountAck = new(616); // errorCode, accID, newCount, totalCount
    public static readonly Op<ErrorCode, int, KSMailContent> NetMailListAck = new(618); // errorCode, accID, mailContents
    public static readonly Op<ErrorCode, int, KSMailAttachment, Sync> NetMailReceiveAck = new(620); // errorCode, accID, attachments
    public static readonly Op<ErrorCode> NetRedeemCodeAck = new(633);

    // Guilds
    public static readonly Op<int, ErrorCode, Sync> NetGuildCreateAck = new(702); // accID, here and below
    public static readonly Op<int, ErrorCode, Sync> NetGuildJoinAck = new(704);
    public static readonly Op<int, ErrorCode, Sync> NetGuildDropAck = new(706);
    /// <summary>
    /// remainingTime stands between accID and ErrorCode, where the other guild answers that start
    /// with accID have no second int.
    /// </summary>
    public static readonly Op<int, int, ErrorCode, Sync> NetGuildChangeRoleAck = new(708); // accID, remainingTime, errorCode
    public static readonly Op<int, List<KSGuildView>, ErrorCode, Sync> NetQueryRecommendGuildsAck = new(710);
    public static readonly Op<int, List<KSGuildView>, ErrorCode, Sync> NetSearchGuildAck = new(712);
    public static readonly Op<int, KSGuildDetailView, ErrorCode, Sync> NetQueryGuildInfoAck = new(714);
    public static readonly Op<int, ErrorCode, Sync> NetAllowJoinGuildAck = new(716);
    public static readonly Op<int, ErrorCode, Sync> NetGuildChangeAllowWayAck = new(718);
    /// <summary>
    /// Starts with ErrorCode and has no accID, unlike most guild rows. The msgs are JSON texts of
    /// the kind that KSGuildChatCenter.ToStructure turns into records.
    /// </summary>
    public static readonly Op<ErrorCode, List<string>, int, Sync> NetGuildChatAck = new(720); // errorCode, msgs, online
    public static readonly Op<int, ErrorCode, Sync> NetGuildChangeFlagAck = new(726);
    /// <summary>
    /// Answers 732. The numbers 730 and 731 both go up, so requests and answers do not simply
    /// alternate here.
    /// </summary>
    public static readonly Op<ErrorCode, List<KSGuildDonateInfo>, Sync> NetGuildDonateReceiveAck = new(733);
    public static readonly Op<int, ErrorCode, Sync> NetGuildChangeDescAck = new(735);
    public static readonly Op<int, ErrorCode, Sync> NetGuildChangeTrophyMinAck = new(737);
    public static readonly Op<int, ErrorCode, Sync> NetGuildChangeLocationAck = new(739);
    public static readonly Op<ErrorCode, Sync> NetGuildChestReceiveAck = new(741);
    public static readonly Op<ErrorCode> NetGuildShareAck = new(746);

    // The connection and computer players
    public static readonly Op NetPong = new(1001);
    public static readonly Op<ErrorCode, string> NetAIBotCheckInAck = new(1101); // responseCode, loginRcode
    /// <summary>
    /// Up has no 1102: the server sends this unasked. The two level hints are both int, the lower
    /// bound first.
    /// </summary>
    public static readonly Op<int, int, int, string> NetAIBotMatchNow = new(1102); // matchType, minAILevelHint, maxAILevelHint, deckStrategy
}
