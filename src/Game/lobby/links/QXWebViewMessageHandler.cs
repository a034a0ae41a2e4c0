namespace Quorvex.Game;

/// <summary>Leads the links of pages: those of the game's own scheme into the lobby, all others to the browser.</summary>
public static class QXWebViewMessageHandler
{
    private const string Scheme = "ondrelix";

    /// <param name="closeHandler">Closes the page before a link of the game runs, which would open behind it.</param>
    public static void Register(WebView view, Action? closeHandler) =>
        view.OnMessageReceived.Add(message => MessageReceivedDelegate(message, closeHandler));

    private static void MessageReceivedDelegate(WebViewMessage message, Action? closeHandler)
    {
        if (!message.Scheme.Equals(Scheme, StringComparison.OrdinalIgnoreCase))
        {
            Platform.OpenAddress(AddressOf(message));
            return;
        }
        var slash = message.Path.IndexOf('/');
        var (host, path) = slash < 0 ? (message.Path, "") : (message.Path[..slash], message.Path[slash..]);
        closeHandler?.Invoke();
        // A lobby that listens runs it at once; what is left then is nothing.
        QXDeepLink.linkBehaviour.Next(new(Scheme, host, path, message.Args));
        QXDeepLink.Execute();
    }

    /// <summary>Pages may put a scheme of their own before an address that belongs into the browser.</summary>
    private static string AddressOf(WebViewMessage message) =>
        message.Scheme.ToLowerInvariant() is "http" or "https" ? message.RawMessage : message.RawMessage.Replace(message.Scheme + "://", "", StringComparison.Ordinal);
}
