/*
 * Sends the player's guild requests to the server and hands the answers to whoever waits. Each
 * kind of request has a static field: the public method passes it to Ask together with the result
 * of Send, and the matching Ack method later settles it with the error code and whatever data came
 * along. Chat, asking for and giving cards, and guild match invitations all go through AskChat
 * instead and are settled by NetGuildChatAck. They share aGuildChat and isChatOnlyRead, so a
 * second one sent before the first is answered would overwrite the flag that the first answer
 * needs.
 */
using AutoGen;
using Sync = Quorvex.MultiCoreObjectProxySync;

namespace Quorvex.Game;

/// <summary>Guilds and their chat. One request of the chat family at a time: they share their answer.</summary>
public static partial class QXClient
{
    private const int LongestQuote = 100;

    /// <summary>
    /// Belongs to the request in aGuildChat. NetGuildChatAck reads it to tell a mere query from an
    /// action when ERROR_UNAUTHORIZED comes back.
    /// </summary>
    private static bool isChatOnlyRead;

    /// <summary>
    /// With a field for each kind, requests of different kinds can wait side by side. An answer
    /// finds its request by the field alone; the accID that some answers carry is not compared.
    /// </summary>
    private static AsyncEventSimple? aGuildCreate, aGuildJoin, aGuildDrop, aAllowJoinGuild, aGuildChangeRole, aGuildChangeAllowWay;
    private static AsyncEventSimple? aGuildChangeFlag, aGuildChangeDesc, aGuildChangeTrophyMin, aGuildChangeLocation;
    private static AsyncEventSimple? aGuildChestReceive, aGuildShare;
    private static AsyncEvent<List<KSGuildView>>? aQueryRecommendGuilds, aSearchGuild;
    private static AsyncEvent<KSGuildDetailView>? aQueryGuildInfo;
    private static AsyncEvent<List<KSGuildDonateInfo>>? aGuildDonateReceive;
    private static AsyncEvent<List<KSGuildChatCenter.CGuildChatBase>>? aGuildChat;

    /// <summary>Members who play now, as the chat last told.</summary>
    public static int GuildOnline { get; private set; }

    public static NetAsyncOperation CreateGuild(
        string name, string icon, string iconBack, string desc, EGuildAllowWay allowWay, int trophyMin, int locationID) =>
        Ask(ref aGuildCreate, Up.NetGuildCreate.Send(Net, AccountID, name, icon, iconBack, desc, allowWay, trophyMin, locationID));

    public static NetAsyncOperation JoinGuild(int id) => Ask(ref aGuildJoin, Up.NetGuildJoin.Send(Net, AccountID, GuildOf(id)));
    /// <summary>
    /// The id is that of a player, not of a guild, as PlayerOf shows.
    /// </summary>
    public static NetAsyncOperation DropGuild(int id) => Ask(ref aGuildDrop, Up.NetGuildDrop.Send(Net, AccountID, PlayerOf(id)));

    public static NetAsyncOperation<List<KSGuildView>> QueryRecommendGuilds() =>
        Ask(ref aQueryRecommendGuilds, Up.NetQueryRecommendGuilds.Send(Net, AccountID));

    public static NetAsyncOperation<List<KSGuildView>> SearchGuild(string name) =>
        Ask(ref aSearchGuild, Up.NetSearchGuild.Send(Net, AccountID, name));

    public static NetAsyncOperation<KSGuildDetailView> QueryGuildInfo(int guildID) =>
        Ask(ref aQueryGuildInfo, Up.NetQueryGuildInfo.Send(Net, AccountID, GuildOf(guildID)));

    /// <summary>
    /// Accepting and refusing are the same message, told apart by isAccept, and they share one
    /// field.
    /// </summary>
    public static NetAsyncOperation AllowJoinGuild(int accID, bool isAccept) =>
        Ask(ref aAllowJoinGuild, Up.NetAllowJoinGuild.Send(Net, AccountID, PlayerOf(accID), isAccept));

    public static NetAsyncOperation GuildChangeRole(int targetAccID, EGuildIdentity identity) =>
        Ask(ref aGuildChangeRole, Up.NetGuildChangeRole.Send(Net, AccountID, PlayerOf(targetAccID), identity));

    /// <summary>
    /// Neither this nor the four changes that follow name a guild: the message carries the player's
    /// own number and the new setting.
    /// </summary>
    public static NetAsyncOperation GuildChangeAllowWay(EGuildAllowWay allowWay) =>
        Ask(ref aGuildChangeAllowWay, Up.NetGuildChangeAllowWay.Send(Net, AccountID, allowWay));

    public static NetAsyncOperation GuildChangeFlag(string icon, string iconBack) =>
        Ask(ref aGuildChangeFlag, Up.NetGuildChangeFlag.Send(Net, AccountID, icon, iconBack));

    public static NetAsyncOperation GuildChangeDesc(string desc) =>
        Ask(ref aGuildChangeDesc, Up.NetGuildChangeDesc.Send(Net, AccountID, desc));

    public static NetAsyncOperation GuildChangeTrophyMin(int trophyMin) =>
        Ask(ref aGuildChangeTrophyMin, Up.NetGuildChangeTrophyMin.Send(Net, AccountID, trophyMin));

    public static NetAsyncOperation GuildChangeLocation(int location) =>
        Ask(ref aGuildChangeLocation, Up.NetGuildChangeLocation.Send(Net, AccountID, location));

    /// <summary>
    /// Only a text that is said is turned into JSON; an empty one, and the texts of other
    /// operations, go out as they are. Query alone counts as reading, which decides how a missing
    /// guild is answered.
    /// </summary>
    public static NetAsyncOperation<List<KSGuildChatCenter.CGuildChatBase>> GuildChat(EGuildChatOperation operation, string msg) =>
        AskChat(Up.NetGuildChat.Send(Net, AccountID, operation,
            operation == EGuildChatOperation.Say && msg.Length > 0 ? KSGuildChatCenter.ToJsonString(msg) : msg), onlyReads: operation == EGuildChatOperation.Query);

    public static NetAsyncOperation<List<KSGuildChatCenter.CGuildChatBase>> GuildDonateRequest(int cardID) =>
        AskChat(Up.NetGuildDonateRequest.Send(Net, cardID));

    /// <summary>
    /// Here accID goes out as a bare number, not wrapped by PlayerOf as in DropGuild. The answer is
    /// the chat, not a result of the donation itself.
    /// </summary>
    public static NetAsyncOperation<List<KSGuildChatCenter.CGuildChatBase>> GuildDonate(int accID, int cardID, int number) =>
        AskChat(Up.NetGuildDonate.Send(Net, accID, cardID, number));

    /// <summary>
    /// Unlike GuildDonateRequest and GuildDonate, this has a field and an answer of its own, so it
    /// can wait beside a chat request.
    /// </summary>
    public static NetAsyncOperation<List<KSGuildDonateInfo>> GuildDonateReceive() =>
        Ask(ref aGuildDonateReceive, Up.NetGuildDonateReceive.Send(Net));

    public static NetAsyncOperation GuildChestReceive() => Ask(ref aGuildChestReceive, Up.NetGuildChestReceive.Send(Net));

    public static NetAsyncOperation<List<KSGuildChatCenter.CGuildChatBase>> GuildMatchInviteCancel() =>
        AskChat(Up.NetGuildMatchInviteCancel.Send(Net));

    public static NetAsyncOperation GuildShare(int matchID) => Ask(ref aGuildShare, Up.NetGuildShare.Send(Net, matchID));

    public static NetAsyncOperation<List<KSGuildChatCenter.CGuildChatBase>> GuildMatchInvite(EGameType gameType)
    {
        // Invitations between friends use aMatched too. It is reset before the message leaves, so
        // that an earlier match is not taken for the outcome of this invitation.
        ResetAsync(ref aMatched);
        return AskChat(Up.NetGuildMatchInvite.Send(Net, Rules.ABVersion, gameType));
    }

    public static NetAsyncOperation<List<KSGuildChatCenter.CGuildChatBase>> GuildMatchInviteJoin(int roomID)
    {
        ResetAsync(ref aMatched);
        return AskChat(Up.NetGuildMatchInviteJoin.Send(Net, Rules.ABVersion, roomID));
    }

    /// <param name="isSent">Whether the request has left.</param>
    /// <param name="onlyReads">Without a guild the chat is empty. Whoever wanted more has to hear that it failed.</param>
    private static NetAsyncOperation<List<KSGuildChatCenter.CGuildChatBase>> AskChat(bool isSent, bool onlyReads = false)
    {
        // Written on each call, also with false: a flag left over from a query would turn a
        // refused donation into a success.
        isChatOnlyRead = onlyReads;
        return Ask(ref aGuildChat, isSent);
    }

    /// <summary>
    /// Until Account is set, the messages carry 0.
    /// </summary>
    private static int AccountID => Account?.ID.ID ?? 0;
    /// <summary>
    /// The category goes with the number, so the same id, say 7, names a guild through GuildOf and
    /// a player through PlayerOf.
    /// </summary>
    private static CoreID GuildOf(int id) => new(Guild.Category, id);
    private static CoreID PlayerOf(int id) => new(AutoGen.Account.Category, id);

    private static void NetGuildCreateAck(int accID, ErrorCode errorCode, Sync sync) => Settle(aGuildCreate, errorCode, sync);
    private static void NetGuildDropAck(int accID, ErrorCode errorCode, Sync sync) => Settle(aGuildDrop, errorCode, sync);
    private static void NetAllowJoinGuildAck(int accID, ErrorCode errorCode, Sync sync) => Settle(aAllowJoinGuild, errorCode, sync);

    private static void NetGuildChangeAllowWayAck(int accID, ErrorCode errorCode, Sync sync) =>
        Settle(aGuildChangeAllowWay, errorCode, sync);

    private static void NetGuildChangeFlagAck(int accID, ErrorCode errorCode, Sync sync) =>
        Settle(aGuildChangeFlag, errorCode, sync);

    private static void NetGuildChangeDescAck(int accID, ErrorCode errorCode, Sync sync) =>
        Settle(aGuildChangeDesc, errorCode, sync);

    private static void NetGuildChangeTrophyMinAck(int accID, ErrorCode errorCode, Sync sync) =>
        Settle(aGuildChangeTrophyMin, errorCode, sync);

    private static void NetGuildChangeLocationAck(int accID, ErrorCode errorCode, Sync sync) =>
        Settle(aGuildChangeLocation, errorCode, sync);

    private static void NetGuildChestReceiveAck(ErrorCode errorCode, Sync sync) => Settle(aGuildChestReceive, errorCode, sync);
    /// <summary>
    /// This answer brings no sync object, so there is only the error code to settle.
    /// </summary>
    private static void NetGuildShareAck(ErrorCode errorCode) => Settle(aGuildShare, errorCode);

    /// <summary>
    /// Neither accID nor remainingTime is passed on; the waiting caller learns only the error code.
    /// </summary>
    private static void NetGuildChangeRoleAck(int accID, int remainingTime, ErrorCode errorCode, Sync sync) =>
        Settle(aGuildChangeRole, errorCode, sync);

    /// <summary>A request that waits for the leaders is as good as done.</summary>
    private static void NetGuildJoinAck(int accID, ErrorCode errorCode, Sync sync) =>
        Settle(aGuildJoin, errorCode == ErrorCode.ERROR_GULID_SENDREQUESTSUCCEED ? ErrorCode.SUCCEED : errorCode, sync);

    private static void NetQueryRecommendGuildsAck(int accID, List<KSGuildView> guilds, ErrorCode errorCode, Sync sync) =>
        Settle(aQueryRecommendGuilds, errorCode, guilds, sync);

    private static void NetSearchGuildAck(int accID, List<KSGuildView> guilds, ErrorCode errorCode, Sync sync) =>
        Settle(aSearchGuild, errorCode, guilds, sync);

    private static void NetQueryGuildInfoAck(int accID, KSGuildDetailView guild, ErrorCode errorCode, Sync sync) =>
        Settle(aQueryGuildInfo, errorCode, guild, sync);

    private static void NetGuildDonateReceiveAck(ErrorCode errorCode, List<KSGuildDonateInfo> gifts, Sync sync) =>
        Settle(aGuildDonateReceive, errorCode, gifts, sync);

    private static void NetGuildChatAck(ErrorCode errorCode, List<string> msgs, int online, Sync sync)
    {
        // This tests the code as it came, before it is softened below: a query without a guild is
        // settled as SUCCEED and yet keeps the last known number.
        if (errorCode == ErrorCode.SUCCEED) GuildOnline = online;
        // ERROR_UNAUTHORIZED after Query becomes SUCCEED, while after Say or a donation it stays
        // an error. The texts are read whatever the code is.
        Settle(aGuildChat, isChatOnlyRead && errorCode == ErrorCode.ERROR_UNAUTHORIZED ? ErrorCode.SUCCEED : errorCode, ReadChat(msgs), sync);
    }

    /// <summary>A broken text costs the others nothing.</summary>
    private static List<KSGuildChatCenter.CGuildChatBase> ReadChat(List<string> msgs)
    {
        var chat = new List<KSGuildChatCenter.CGuildChatBase>();
        foreach (var msg in msgs)
        {
            try
            {
                // Each text is parsed in a call of its own, since an exception for the whole list
                // would lose them all. If the second of three is broken, the first and third
                // remain, in their order.
                chat.AddRange(KSGuildChatCenter.ToStructure([msg]));
            }
            catch (FormatException error)
            {
                // A text of 250 characters is quoted with its first 100, one of 40 in full;
                // without Math.Min the shorter one would make the range throw.
                Log.ErrorOnce($"{error.Message}: {msg[..Math.Min(msg.Length, LongestQuote)]}");
            }
        }
        return chat;
    }
}
