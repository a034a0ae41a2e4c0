namespace Quorvex.Game;

/// <summary>Links of the game's own pages, which lead to a page of the lobby or a stall of the shop: deeplink.ingame/lobby?cmd=goto&amp;val=page-shop.</summary>
public static class QXDeepLink
{
    private const string Host = "deeplink.ingame", Path = "/lobby";

    private static readonly Dictionary<string, Action<UILobby>> Pages = new(StringComparer.OrdinalIgnoreCase)
    {
        ["page-town"] = static lobby => lobby.GotoPage("Town"),
        ["page-league"] = static lobby => lobby.GotoPage("League"),
        ["page-card"] = static lobby => lobby.GotoPage("Card"),
        ["page-guild"] = static lobby => lobby.GotoPage("Guild"),
        ["page-shop"] = static lobby => lobby.GotoPage("SHOP_WINDOW"),
        ["page-shop-stone"] = static _ => UIShop.Instance?.Drag2Stone(),
        ["page-shop-gold"] = static _ => UIShop.Instance?.Drag2Gold(),
        ["page-shop-zodiac"] = static _ => UIShop.Instance?.Drag2Zodiac(),
        ["page-shop-subs"] = static _ => UIShop.Instance?.Drag2Subscription(),
    };

    /// <summary>Holds the last link until it is run.</summary>
    public static KSSubjectBehaviour<QXDeepLinkData> linkBehaviour { get; } = new();

    /// <summary>Runs the link that waits. Outside the lobby it is dropped.</summary>
    public static void Execute()
    {
        if (!linkBehaviour.HasValue)
            return;
        var link = linkBehaviour.Value;
        linkBehaviour.Reset();
        Log.Warning($"[QXDeepLink] got link behaviour: host={link.host} path={link.path}");
        if (UILobby.Instance is not { } lobby || !Is(link.host, Host) || !Is(link.path.TrimStart('\\'), Path) || !link.args.TryGetValue("cmd", out var command))
            return;
        if (!Is(command, "goto"))
            Log.Error($"[QXDeepLink] unknown commend of link to '{command}'");
        else if (link.args.GetValueOrDefault("val", "") is var page && Pages.TryGetValue(page, out var open))
            open(lobby);
        else
            Log.Error($"[QXDeepLink] unknown goto page of link to '{page}'");
    }

    private static bool Is(string text, string expected) => text.Equals(expected, StringComparison.OrdinalIgnoreCase);
}

public readonly record struct QXDeepLinkData(string scheme, string host, string path, IReadOnlyDictionary<string, string> args);
