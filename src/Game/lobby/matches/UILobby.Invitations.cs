using AutoGen;

namespace Quorvex.Game;

/// <summary>Matches with a friend. The answers of the server change the one invitation that there is, and these flows follow it.</summary>
public sealed partial class UILobby
{
    private static readonly Refusal OfInvitations = new(
        ClientErrors.MatchInviteNotify,
        static error => error switch
        {
            ErrorCode.ERROR_MATCH_INVITE_WAITING => KSGlobalString.INVITE_BUSY,
            ErrorCode.ERROR_MATCH_INVITE_NOT_FOUND => KSGlobalString.MATCH_WAIT_MATCHED_CANCEL,
            ErrorCode.ERROR_INVALID_DECK_NOT_ENOUGH_CARD => KSGlobalString.MATCH_DECK_NOT_COMPLETED,
            _ => 0,
        },
        Floats: true);

    /// <summary>Asks another player for a match.</summary>
    public void InviteMatch(EGameType type, int accountID)
    {
        if (Shown<UIInviteWindow>() is null)
            DoWork(Do_InviteMatch(type, accountID));
        else
            UIMessage.Hint(KSGlobalString.INVITE_OPEN);
    }

    public void AcceptMatch()
    {
        if (!IsMatching)
            PostWork(Do_AcceptMatch());
    }

    /// <summary>It does not wait for the slot: the other player does wait.</summary>
    public void InvitedCancel() => StartTask(Do_InvitedCancel());

    public void ShowInviteWindow(UIInviteWindow.InveiteType type, QXClient.CMatchInviteInfo info) =>
        UIWindowManager.LoadWindow<UIInviteWindow>()?.Show(type, info);

    public void HideInviteWindow() => Shown<UIInviteWindow>()?.Close();

    void IClientView.Invited() => ShowInviteWindow(UIInviteWindow.InveiteType.Invited, QXClient.MatchInviteInfo);

    private static LobbyRequest Do_InviteCancel() => Ask(QXClient.MatchInviteCancel);
    private static LobbyRequest Do_InvitedCancel() => Ask(QXClient.MatchInvitedCancel);

    private IEnumerator Do_InviteMatch(EGameType type, int account)
    {
        var invitation = Ask(() => QXClient.MatchInvite(type, account));
        yield return invitation;
        // A friend who is offline may still come.
        if (invitation.error != ErrorCode.ERROR_MATCH_INVITE_OFFLINE && invitation.IsRefused(OfInvitations))
            yield break;
        var invited = QXClient.MatchInviteInfo;
        if (invited.IsOwn)
            ShowInviteWindow(UIInviteWindow.InveiteType.Invite, invited);
        var isWithdrawn = false;
        while (!isWithdrawn && invited is { IsOwn: true, InviteStatus: QXClient.EInviteStatus.Invite })
        {
            isWithdrawn = Shown<UIInviteWindow>() is null || !CNetworkManager.isConnected;
            yield return isWithdrawn ? Do_InviteCancel() : null;
        }
        if (!invited.IsOwn)
            yield break;
        HideInviteWindow();
        if (invited.InviteStatus == QXClient.EInviteStatus.InviteAccept)
            yield return Do_MatchInvite((MatchType)(int)type);
        else if (!isWithdrawn)
            UIMessage.Hint(KSGlobalString.MATCH_WAIT_MATCHED_CANCEL);
    }

    private IEnumerator Do_AcceptMatch()
    {
        var accept = Ask(QXClient.MatchInvited);
        yield return accept;
        if (!accept.IsRefused(OfInvitations))
            yield return Do_MatchInvite((MatchType)(int)QXClient.MatchInviteInfo.GameType);
    }

    /// <summary>Both have agreed; the server calls them.</summary>
    private IEnumerator Do_MatchInvite(MatchType type)
    {
        yield return ShowWait(type, QXClient.MatchInviteInfo);
        var match = QXClient.MatchInviteWaitMatched(type);
        while (match.keepWaiting && WaitOf(type) is not null)
            yield return null;
        if (match.keepWaiting)
        {
            match.Discard();
            yield return Ask(QXClient.MatchInviteWaitMatchedCancel);
        }
        else if (match.isError)
        {
            Log.Warning($"[UILobby::Do_MatchInvite] match error:{match.error}");
            yield return FailMatch(match.error, WaitOf(type));
        }
    }
}
