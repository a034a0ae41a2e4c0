using System.Collections;

namespace Quorvex.Game;

/// <summary>The link by which the player brings friends, and the one that has brought him.</summary>
public sealed partial class UILobby
{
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
            StartTask(Do_NameInviter(name));
    }

    private static IEnumerator Do_NameInviter(Func<NetAsyncOperation> name)
    {
        var ask = Ask(name);
        yield return ask;
        if (!ask.IsRefused(ClientErrors.Recommend, ExplainInviter))
            yield return Ask(QXClient.GetPlayerUpdateInfo);
    }

    private static bool ExplainInviter(ErrorCode code)
    {
        if (code == ErrorCode.ERROR_RECOMMEND_ALREADY_EXIST)
            UIMessage.Tell(KSGlobalString.INVITED_ALREADY);
        return code == ErrorCode.ERROR_RECOMMEND_ALREADY_EXIST;
    }
}
