using AutoGen;
using static Quorvex.Game.UIGuildFriendlyWindow;
using Chats = System.Collections.Generic.List<Quorvex.KSGuildChatCenter.CGuildChatBase>;

namespace Quorvex.Game;

/// <summary>Friendly matches between members, and battles that they show each other.</summary>
public sealed partial class UILobby
{
    public void ShowGuildFriendlyWindow(FrameStyle style) => DoWork(Do_ShowGuildFriendlyWindow(style));

    /// <summary>Opens a room and waits for a mate.</summary>
    public bool GuildMatchInvite(EGameType gameType) => DoWork(Do_GuildMatchInvite(gameType));

    public bool GuildMatchInviteJoin(int roomID) => DoWork(Do_GuildMatchInviteJoin(roomID));

    /// <summary>Sees a battle that is running.</summary>
    /// <param name="gone">Called if it cannot be seen any more.</param>
    public void GuildWatch(int matchID, Action? gone = null) =>
        DoWork(Do_GuildMatch(matchID, KSGlobalString.GUILD_BATTLE_RESULT, static record => record.GameTime == 0, record => Do_Watch(record.SerialNumber, 0, gone), gone));

    /// <summary>Sees one again.</summary>
    public void GuildReplay(int matchID, Action? gone = null) =>
        DoWork(Do_GuildMatch(matchID, KSGlobalString.MATCH_INVALID_RECORD, static record => record.GameTime != 0, record => Do_Replay(record, gone), gone));

    /// <summary>Shows a battle to the guild.</summary>
    /// <param name="shared">Called if the guild sees it.</param>
    public bool Share(GameRecord record, Action? shared = null) => DoWork(
        () => QXClient.GuildShare(record.SerialNumber),
        new(ClientErrors.GuildShare, static error => error == ErrorCode.ERROR_GUILD_SHARE_ALREADY_EXIST ? KSGlobalString.Lobby_REPEATSHAREREPLAY : 0),
        () =>
        {
            UIMessage.Tell(KSGlobalString.Lobby_SHAREREPLAY);
            Prefs.Set(KSGlobalDefine.PLAYERPREFS_LOBBY_REPLAY, $"{Prefs.Get(KSGlobalDefine.PLAYERPREFS_LOBBY_REPLAY)},{record.SerialNumber}");
            shared?.Invoke();
        });

    private static UIGuildFriendlyWindow? WaitingForMate => Shown<UIGuildFriendlyWindow>();

    private static IEnumerator Do_ShowGuildFriendlyWindow(FrameStyle style) => Open<UIGuildFriendlyWindow>(window =>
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
        do
        {
            var ask = Ask(enter);
            yield return ask;
            if (ask.IsRefused(UIGuild.Refusal))
            {
                WaitingForMate?.Close();
                yield break;
            }
            if (isHost)
                ShowSaid(ask.data!);
            // A room goes with the connection of its host. Then he needs another one.
            while (IsWaiting() && WaitingForMate is not null && CNetworkManager.isConnected)
                yield return null;
        }
        while (IsWaiting() && WaitingForMate is not null);
        if (IsWaiting())
        {
            yield return Do_GuildMatchInviteCancel();
            yield break;
        }
        WaitingForMate?.Close();
        // Somebody else has invited the player. The answer needs the slot.
        if (!invitation.IsOwn)
            yield return Do_GuildMatchInviteCancel();
        else if (invitation.InviteStatus == QXClient.EInviteStatus.InviteAccept)
            yield return Do_MatchInvite((MatchType)(int)invitation.GameType);

        // A player who is removed from the guild has no room any more.
        bool IsWaiting() => UIGuild.HasGuild && invitation is { IsOwn: true, InviteStatus: QXClient.EInviteStatus.Invite };
    }

    private static IEnumerator Do_GuildMatchInviteCancel() => Request(QXClient.GuildMatchInviteCancel, UIGuild.Refusal, ShowSaid);

    /// <summary>The record of the battle has to be here before anybody can see it.</summary>
    private static IEnumerator Do_GuildMatch(int matchID, int goneText, Predicate<GameRecord> isThere, Func<GameRecord, IEnumerator> show, Action? gone)
    {
        if (matchID == 0)
            yield break;
        yield return Ask(() => QXClient.SyncGameRecords([matchID]));
        if (GameRecord.Resolve(matchID) is { } record && isThere(record))
        {
            yield return show(record);
            yield break;
        }
        UIMessage.Hint(goneText);
        gone?.Invoke();
    }
}
