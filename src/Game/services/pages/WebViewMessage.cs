namespace Quorvex.Game;

/// <summary>A link of a page was touched.</summary>
/// <param name="RawMessage">The whole address.</param>
/// <param name="Path">What stands between the scheme and the arguments.</param>
public readonly record struct WebViewMessage(string RawMessage, string Scheme, string Path, IReadOnlyDictionary<string, string> Args)
{
    public static WebViewMessage Read(string address)
    {
        var (head, query) = Split(address, "?");
        var (scheme, path) = Split(head, "://");
        var args = new Dictionary<string, string>();
        foreach (var part in query.Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            var (name, value) = Split(part, "=");
            args[Uri.UnescapeDataString(name)] = Uri.UnescapeDataString(value);
        }
        return new(address, scheme, path, args);
    }

    private static (string, string) Split(string text, string mark) =>
        text.IndexOf(mark, StringComparison.Ordinal) is >= 0 and var at ? (text[..at], text[(at + mark.Length)..]) : (text, "");
}
