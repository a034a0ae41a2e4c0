namespace Quorvex.Game;

/// <summary>Links that the game server shortens. They work among the players of one server.</summary>
public sealed class ServerLinks : IDynamicLinks
{
    private const string ShortPath = "/i/", Link = "?link=", Title = "&title=";
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(15);

    public Signal<string> Received { get; } = new();

    public string Build(string link, string title) =>
        $"https://{QXFirebaseSettings.firebaseAppDomain}/{Link}{Uri.EscapeDataString(link)}{Title}{Uri.EscapeDataString(title)}";

    /// <summary>Asks only the own server what a short one stands for, whatever its address says.</summary>
    public IEnumerator Open(string address)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.IsLoopback && uri.AbsolutePath.StartsWith(ShortPath, StringComparison.Ordinal))
        {
            // The server beside the program may still be starting.
            while (QXModuleManager.Settings.ServiceAddress.Length == 0)
                yield return null;
            using var request = new HttpRequest("GET", QXModuleManager.Settings.ServiceAddress + uri.AbsolutePath[1..]) { TimeLimit = Patience }.Send();
            yield return request;
            address = request is { Error: null, Status: 200 } ? request.Text : "";
        }
        if (Unwrap(address) is { } link)
            Received.Raise(link);
        else
            Log.Warning("the link leads nowhere: it is damaged, or of another server");
    }

    private static string? Unwrap(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Host != QXFirebaseSettings.firebaseAppDomain ||
            !uri.Query.StartsWith(Link, StringComparison.Ordinal))
            return null;
        return Uri.UnescapeDataString(uri.Query[Link.Length..].Split('&')[0]);
    }
}
