namespace Quorvex.Game;

/// <summary>News.</summary>
public sealed partial class UILobby
{
    /// <summary>Where a page of the web has the news, there are no others. Empty for none.</summary>
    internal static string NewsPage => Text.Format(KSGameConfigDataCenter.GConfig.NewsURL ?? "", QXLocalization.Instance.Locale);

    public void ShowNews() => ShowNews("");

    /// <param name="drag2Title">The piece that the player wants to see.</param>
    public void ShowNews(string drag2Title)
    {
        var isOpening = NewsPage is { Length: > 0 } page
            ? DoWork(Open<WebViewWindow>(window => window.Show(page)))
            : DoWork(Open<UINews>(window => window.Show(drag2Title)));
        if (isOpening)
            QXNotification.Instance?.Cancel(ENotifyID.News);
    }
}
