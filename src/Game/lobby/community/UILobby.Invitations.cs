using System.Collections;

namespace Quorvex.Game;

/// <summary>The link by which the player brings friends, and the one that has brought him.</summary>
public sealed partial class UILobby
{
    /// <summary>Puts an invitation into the clipboard: every messenger takes it from there.</summary>
    public void InviteFriends() => DoWork(Do_InviteFriends());

    private IEnumerator Do_InviteFriends()
    {
        if (KSDynamicLinksHandler.Instance is not { } links || QXClient.Account is not { } account)
            yield break;
        yield return links.GetShortInvitationUri(account.ID.ID, KSDynamicLinksHandler.InviteMethodType.Manual);
        KSAppsFlyer.Log("Send Friend Request");
        Platform.Clipboard = links.shortLink;
        PopLocalizedHint(KSGlobalString.INVITE_COPIED);
    }

    private static void OnInvitationLinkReceived()
    {
        if (NameInviter() is not { } name)
            return;
        Ask(name);
        Ask(QXClient.GetPlayerUpdateInfo);
    }
}
