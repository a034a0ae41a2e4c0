namespace Quorvex.Game;

/// <summary>News.</summary>
public sealed partial class UILobby
{
    public void ShowNews() => ShowNews("");

    /// <param name="drag2Title">The piece that the player wants to see.</param>
    public void ShowNews(string drag2Title)
    {
        // Where a page of the web has the news, there are no others.
        if (KSGameConfigDataCenter.GConfig.NewsURL is { Length: > 0 } page)
            DoWork(Open<WebViewWindow>("WEBNEWS_WINDOW", window => window.Show(page)));
        else
            DoWork(Open<UINews>("NEWS_WINDOW", window =>
            {
                window.Show(drag2Title);
                QXNotification.Instance?.Cancel(ENotifyID.News);
            }));
    }
}
