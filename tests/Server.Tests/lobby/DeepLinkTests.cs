namespace Server.Tests;

public sealed class DeepLinkTests(RunningServer server)
{
    [Fact]
    public void Links_lead_to_pages_and_nothing_else()
    {
        using var gamer = new Gamer(server);
        (string Host, string Path, string Command, string Page, string Leads)[] links =
        [
            ("DeepLink.InGame", "/Lobby", "GOTO", "Page-Card", "Card"),
            ("deeplink.ingame", "/lobby", "goto", "page-shop-gold", "SHOP_WINDOW"),
            ("deeplink.ingame", "/lobby", "goto", "page-nowhere", "SHOP_WINDOW"),
            ("deeplink.ingame", "/lobby", "delete", "page-card", "SHOP_WINDOW"),
            ("elsewhere", "/lobby", "goto", "page-card", "SHOP_WINDOW"),
            ("deeplink.ingame", "\\/lobby", "goto", "page-town", "Town"),
        ];
        UILobby.Instance!.RegisterDeepLink();
        foreach (var (host, path, command, page, leads) in links)
        {
            QXDeepLink.linkBehaviour.Next(new("quorvex", host, path, new Dictionary<string, string> { ["cmd"] = command, ["val"] = page }));
            Assert.Equal(leads, UILobby.Instance.CurrentPage.Name);
            Assert.False(QXDeepLink.linkBehaviour.HasValue);
        }
    }
}
