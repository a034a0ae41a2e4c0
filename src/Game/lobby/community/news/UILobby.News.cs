namespace Quorvex.Game;

/// <summary>News.</summary>
public sealed partial class UILobby
{
    public void ShowNews() => ShowNews("");

    /// <param name="drag2Title">The piece that the player wants to see.</param>
    public void ShowNews(string drag2Title) => DoWork(Open<UINews>("NEWS_WINDOW", window =>
    {
        window.Show(drag2Title);
        QXNotification.Instance?.Cancel(ENotifyID.News);
    }));
}
