/*
 * Invites a friend to a match, accepts his invitation, and cancels or waits for the match that
 * comes of it. Requests go out through Ask, and the Ack methods settle them and keep
 * MatchInviteInfo up to date. Set begins an invitation, sent or received, with the status Invite;
 * later answers move it to InviteAccept, Canceled or Error. MatchInviteInfo is one object that is
 * overwritten, so whoever holds on to it will see the next invitation appear in it.
 */
using AutoGen;
using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Matches with a friend. There is one invitation at a time, sent or received.</summary>
public static partial class QXClient
{
    private static AsyncEventSimple? aMatchInvite, aMatchInvited, aMatchInviteCancel, aMatchInvitedCancel, aMatchInviteNotify;

    /// <summary>
    /// Invite comes first and is therefore the default: before any invitation InviteStatus already
    /// reads Invite, and IsCancelOrError is false.
    /// </summary>
    public enum EInviteStatus { Invite, InviteAccept, Canceled, Error }

    public static CMatchInviteInfo MatchInviteInfo { get; } = new();

    /// <summary>Invites another player.</summary>
    public static NetAsyncOperation MatchInvite(EGameType gameType, int tarID)
    {
        // Clears the outcome of an earlier match before a new one can come, as MatchInvited does.
        ResetAsync(ref aMatched);
        return Ask(ref aMatchInvite, Up.NetMatchInvite.Send(Net, Rules.ABVersion, gameType, tarID));
    }

    /// <summary>Accepts the other player's invitation.</summary>
    public static NetAsyncOperation MatchInvited()
    {
        ResetAsync(ref aMatched);
        return Ask(ref aMatchInvited, Up.NetMatchInvited.Send(Net, Rules.ABVersion));
    }

    public static NetAsyncOperation MatchInviteCancel() => Ask(ref aMatchInviteCancel, Up.NetMatchInviteCancel.Send(Net));
    public static NetAsyncOperation MatchInvitedCancel() => Ask(ref aMatchInvitedCancel, Up.NetMatchInvitedCancel.Send(Net));
    public static NetAsyncOperation MatchInviteNotify() => Ask(ref aMatchInviteNotify, Up.NetMatchInviteNotify.Send(Net));

    /// <summary>
    /// How long the other player takes is open, so the request carries NO_TIMEOUT_ERROR.
    /// </summary>
    public static NetAsyncOperation MatchInviteWaitMatched(MatchType type) => Run(new(AsyncEventSimple.Attribute.NO_TIMEOUT_ERROR), CoWaitMatched);

    /// <summary>
    /// CoCancelMatch is given the message itself, not the result of a Send as Ask is, and no static
    /// field is kept for this cancel.
    /// </summary>
    public static NetAsyncOperation MatchInviteWaitMatchedCancel() =>
        Run(new(), static own => CoCancelMatch(own, Up.NetMatchInviteWaitMatchedCancel));

    private static void NetMatchInviteAck(ErrorCode errorCode, EGameType gameType, int tarID, string playerName, EAccountStatus status)
    {
        MatchInviteInfo.Set(gameType, tarID, playerName, status, isOwn: true);
        Settle(aMatchInvite, errorCode);
    }

    private static void NetMatchInvitedAck(ErrorCode errorCode, EGameType gameType)
    {
        Settle(aMatchInvited, errorCode);
        // The game type is taken over only on success. After a failure the one from the invitation
        // stays, and just the status changes.
        if (errorCode == ErrorCode.SUCCEED) MatchInviteInfo.GameType = gameType;
        MatchInviteInfo.InviteStatus = errorCode == ErrorCode.SUCCEED ? EInviteStatus.InviteAccept : EInviteStatus.Error;
    }

    private static void NetMatchInviteCancelAck(ErrorCode errorCode) => SettleCancel(aMatchInviteCancel, errorCode);
    private static void NetMatchInvitedCancelAck(ErrorCode errorCode) => SettleCancel(aMatchInvitedCancel, errorCode);

    private static void NetMatchInviteNotifyAck(
        ErrorCode errorCode, EGameType gameType, int accID, string playerName, EAccountStatus status, int race, List<int> cards)
    {
        if (errorCode == ErrorCode.SUCCEED)
        {
            MatchInviteInfo.Set(gameType, accID, playerName, status, isOwn: false);
            (MatchInviteInfo.Race, MatchInviteInfo.Cards) = (race, cards);
        }
        // Nobody asks him any longer. The one he has asked himself may still come.
        else if (!MatchInviteInfo.IsOwn) MatchInviteInfo.InviteStatus = EInviteStatus.Canceled;
        Settle(aMatchInviteNotify, errorCode);
        // The views come last, when the info is complete. They are told on success even if no
        // request was waiting.
        if (errorCode == ErrorCode.SUCCEED) Tell(static view => view.Invited());
    }

    private static void NetMatchInviteWaitMatchedCancelAck(ErrorCode errorCode)
    {
        // Success also ends the wait for the match, with DISCARD; after a failure aMatched is left
        // as it is. The null below stands for the missing request field, as the call is needed for
        // the status.
        if (errorCode == ErrorCode.SUCCEED) Settle(aMatched, ErrorCode.DISCARD);
        SettleCancel(null, errorCode);
    }

    /// <summary>
    /// A cancel that fails leaves Error, not the former status, so IsCancelOrError is true after
    /// either outcome.
    /// </summary>
    private static void SettleCancel(AsyncEventSimple? request, ErrorCode errorCode)
    {
        Settle(request, errorCode);
        MatchInviteInfo.InviteStatus = errorCode == ErrorCode.SUCCEED ? EInviteStatus.Canceled : EInviteStatus.Error;
    }

    /// <summary>The last invitation and the other player.</summary>
    public sealed class CMatchInviteInfo
    {
        public EGameType GameType { get; set; }
        public int AccID { get; private set; }
        public string PlayerName { get; private set; } = "";
        public EAccountStatus Status { get; private set; }

        // Of the player who invites.
        public int Race { get; internal set; }
        public List<int> Cards { get; internal set; } = [];

        /// <summary>The player has invited, and was not asked. Whoever asks him meanwhile takes the place of his own invitation.</summary>
        public bool IsOwn { get; internal set; }

        public EInviteStatus InviteStatus { get; set; }
        public bool IsCancelOrError => InviteStatus is EInviteStatus.Canceled or EInviteStatus.Error;

        /// <summary>A mate of the guild has come into the room, or was there before.</summary>
        internal void Agree(EGameType gameType, int accID, string playerName) =>
            (GameType, AccID, PlayerName, InviteStatus) = (gameType, accID, playerName, EInviteStatus.InviteAccept);

        /// <summary>
        /// Race and Cards are not touched. NetMatchInviteNotifyAck sets them right afterwards, but
        /// after an own invitation they are still those of the last one received.
        /// </summary>
        internal void Set(EGameType gameType, int accID, string playerName, EAccountStatus status, bool isOwn) =>
            (GameType, AccID, PlayerName, Status, InviteStatus, IsOwn) = (gameType, accID, playerName, status, EInviteStatus.Invite, isOwn);
    }
}
