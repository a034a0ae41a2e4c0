using System.Collections;
using AutoGen;
using static Quorvex.Game.UIGuildFriendlyWindow;
using Chats = System.Collections.Generic.List<Quorvex.KSGuildChatCenter.CGuildChatBase>;

namespace Quorvex.Game;

/// <summary>Friendly matches between members, and battles that they show each other.</summary>
public sealed partial class UILobby
{
    private const string FriendlyWindow = "GUILD_FRIENDLY_WINDOW";

    public void ShowGuildFriendlyWindow(FrameStyle style) => DoWork(Do_ShowGuildFriendlyWindow(style));

    /// <summary>Opens a room and waits for a mate.</summary>
    public bool GuildMatchInvite(EGameType gameType) => DoWork(Do_GuildMatchInvite(gameType));

    public bool GuildMatchInviteJoin(int roomID) => DoWork(Do_GuildMatchInviteJoin(roomID));

    /// <summary>Sees a battle that is running.</summary>
    public void GuildWatch(int matchID) => DoWork(Do_GuildMatch(matchID, _ => Do_Watch(matchID, 0)));

    /// <summary>Sees one again.</summary>
    public void GuildReplay(int matchID) => DoWork(Do_GuildMatch(matchID, Do_Replay));

    /// <summary>Shows a battle to the guild.</summary>
    public bool Share(GameRecord record) => DoWork(Do_Share(record.SerialNumber));

    private static UIGuildFriendlyWindow? WaitingForMate => Shown<UIGuildFriendlyWindow>(FriendlyWindow);

    private static IEnumerator Do_ShowGuildFriendlyWindow(FrameStyle style) => Open<UIGuildFriendlyWindow>(FriendlyWindow, window =>
    {
        if (!window.isShown)
            window.Show();
        window.EnableStyle(style);
    });

    private IEnumerator Do_GuildMatchInvite(EGameType gameType)
    {
        yield return Do_ShowGuildFriendlyWindow(FrameStyle.INVITE);
        QXClient.MatchInviteInfo.GameType = gameType;
        yield return Do_Room(() => QXClient.GuildMatchInvite(gameType), isHost: true);
    }

    private IEnumerator Do_GuildMatchInviteJoin(int roomID)
    {
        yield return Do_ShowGuildFriendlyWindow(FrameStyle.JOIN);
        yield return Do_Room(() => QXClient.GuildMatchInviteJoin(roomID), isHost: false);
    }

    /// <summary>Waits in a room until two are there, or the player closes the window.</summary>
    private IEnumerator Do_Room(Func<NetAsyncOperation<Chats>> enter, bool isHost)
    {
        var invitation = QXClient.MatchInviteInfo;
        (invitation.InviteStatus, invitation.IsOwn) = (QXClient.EInviteStatus.Invite, true);
        var ask = Ask(enter);
        yield return ask;
        if (ask.isError)
        {
            UIGuild.ErrorCode(ask.error);
            WaitingForMate?.Close();
            yield break;
        }
        if (isHost)
            UIGuild.Instance?.ChatUI.RefreshList(ask.data, forceScrollDown: true);
        while (invitation is { IsOwn: true, InviteStatus: QXClient.EInviteStatus.Invite })
        {
            if (WaitingForMate is null)
            {
                yield return Do_GuildMatchInviteCancel();
                yield break;
            }
            yield return null;
        }
        WaitingForMate?.Close();
        // Somebody else has invited the player. The answer needs the slot.
        if (!invitation.IsOwn)
            yield return Do_GuildMatchInviteCancel();
        else if (invitation.InviteStatus == QXClient.EInviteStatus.InviteAccept)
            yield return Do_MatchInvite((MatchType)(int)invitation.GameType);
    }

    private static IEnumerator Do_GuildMatchInviteCancel()
    {
        var ask = Ask(QXClient.GuildMatchInviteCancel);
        yield return ask;
        if (ask.isError) UIGuild.ErrorCode(ask.error);
        else UIGuild.Instance?.ChatUI.RefreshList(ask.data, forceScrollDown: true);
    }

    /// <summary>The record of the battle has to be here before anybody can see it.</summary>
    private static IEnumerator Do_GuildMatch(int matchID, Func<GameRecord, IEnumerator> show)
    {
        if (matchID == 0)
            yield break;
        yield return Ask(() => QXClient.SyncGameRecords([matchID]));
        if (GameRecord.Resolve(matchID) is { } record)
            yield return show(record);
    }

    private static IEnumerator Do_Share(int matchID)
    {
        var ask = Ask(() => QXClient.GuildShare(matchID));
        yield return ask;
        if (ask.isError && ask.error != ErrorCode.ERROR_GUILD_SHARE_ALREADY_EXIST)
            ShowError(ClientErrors.GuildShare);
        else
            UIMessage.Instance?.Show(
                QXLocalization.Get(ask.isError ? KSGlobalString.Lobby_REPEATSHAREREPLAY : KSGlobalString.Lobby_SHAREREPLAY), QXLocalization.Get(KSGlobalString.CONFIRM));
    }
}
