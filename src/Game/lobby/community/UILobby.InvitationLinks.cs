namespace Quorvex.Game;

/// <summary>The link by which the player brings friends, and the one that has brought him.</summary>
public sealed partial class UILobby
{
    private static readonly Refusal OfLinks = new(ClientErrors.Recommend, static error => error switch
    {
        ErrorCode.ERROR_RECOMMEND_ALREADY_EXIST => KSGlobalString.INVITED_ALREADY,
        ErrorCode.ERROR_RECOMMEND_OWNER_ERROR => KSGlobalString.INVITED_BY_OWN,
        ErrorCode.ERROR_RECOMMEND_LIMIT_REACHED => KSGlobalString.INVITER_IS_FULL,
        ErrorCode.ERROR_ACCOUNT_NOT_FOUND => KSGlobalString.INVITER_IS_GONE,
        _ => 0,
    });

    /// <summary>Puts an invitation into the clipboard: every messenger takes it from there.</summary>
    public void InviteFriends() => DoWork(Do_InviteFriends());

    private static IEnumerator Do_InviteFriends()
    {
        if (KSDynamicLinksHandler.Instance is not { } links || QXClient.Account is not { } account)
            yield break;
        yield return links.GetShortInvitationUri(account.ID.ID, KSDynamicLinksHandler.InviteMethodType.Manual);
        KSAppsFlyer.Log("Send Friend Request");
        Platform.Clipboard = links.shortLink;
        UIMessage.Hint(KSGlobalString.INVITE_COPIED);
    }

    private void OnInvitationLinkReceived()
    {
        if (NameInviter() is { } name)
            StartTask(Request(name, OfLinks, static () => Ask(QXClient.GetPlayerUpdateInfo)));
    }
}
