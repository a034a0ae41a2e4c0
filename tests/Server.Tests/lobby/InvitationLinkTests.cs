namespace Server.Tests;

/// <summary>One player sends a link, another starts the game with it.</summary>
public sealed class InvitationLinkTests(RunningServer server)
{
    [Fact]
    public void A_link_brings_a_friend_and_a_damaged_one_nobody()
    {
        int host, guest;
        string device, link;
        using (var gamer = new Gamer(server, hasServices: true))
        {
            (host, device) = (gamer.Client.Account.ID.ID, gamer.Client.Device);
            Platform.Desktop = new();
            UILobby.Instance!.InviteFriends();
            gamer.Client.Until(() => Platform.Clipboard.Length > 0);
            link = Platform.Clipboard;
            Assert.StartsWith($"{QXModuleManager.Settings.ServiceAddress}i/", link);

            // His own, and ones that somebody has changed.
            var whole = KSDynamicLinksHandler.GetInvitationUri(host, KSDynamicLinksHandler.InviteMethodType.Manual);
            foreach (var wrong in (string[])[link[..^1] + "!", whole.Replace("_sp_manual", "_sp_mannal", StringComparison.Ordinal), "file:///etc/passwd", "x"])
                KSDynamicLinksHandler.Instance!.Open(wrong);
            for (var i = 0; i < 100; i++)
                gamer.Client.Engine.Step();
            Assert.Equal("", Prefs.Get(KSGlobalDefine.PLAYERPREFS_DL_INVITATION_SRC_ACCOUNT));
        }
        using (var gamer = new Gamer(server, hasServices: true))
        {
            guest = gamer.Client.Account.ID.ID;
            KSDynamicLinksHandler.Instance!.Open(link);
            gamer.Client.Until(() => Prefs.Has(KSGlobalDefine.PLAYERPREFS_DL_INVITATION_SRC_ACCOUNT));
            gamer.Client.Until(() => !Prefs.Has(KSGlobalDefine.PLAYERPREFS_DL_INVITATION_SRC_ACCOUNT));

            // Once more in the town, and once on the way there.
            KSDynamicLinksHandler.Instance.Open(link);
            gamer.Client.Until(IsToldTwice);
            gamer.Agree();
            Prefs.Set(KSGlobalDefine.PLAYERPREFS_DL_INVITATION_SRC_ACCOUNT, $"{host}");
            QXModuleManager.Instance!.LoadModule(QXModuleManager.Modules.LOBBY);
            gamer.Client.Until(IsToldTwice);
            gamer.EnterLobby();
        }
        using var client = Client.InLobby(server, device);
        client.Succeed(QXClient.RecommendInfo());
        var friends = QXClient.RecommendsGet(0, 10);
        client.Succeed(friends);
        Assert.Contains(friends.data!, friend => friend.View.PlayerID == guest);

        static bool IsToldTwice() => UIMessage.Instance is { isShown: true } box && box.Node.GetBelow<Label>()!.Text == QXLocalization.Get(KSGlobalString.INVITED_ALREADY);
    }
}
