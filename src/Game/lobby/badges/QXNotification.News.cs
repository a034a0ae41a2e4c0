namespace Quorvex.Game;

/// <summary>The badge of the news: something has come out since the last visit. They are looked for once a visit.</summary>
public sealed partial class QXNotification
{
    private const double NewsTime = 2, NoticeTime = 4;
    private static readonly TimeSpan NewsPatience = TimeSpan.FromSeconds(10);

    private IEnumerator CheckNews()
    {
        // The greetings of the day come first.
        do
            yield return new Seconds(NewsTime);
        while (UIWindowManager.Count > 0);
        // To a newcomer everything is new, and he has better things to do.
        if (QXClient.Account is not { BattleCount: > 0 })
            yield break;
        var latest = UINews.Latest;
        if (UILobby.NewsPage is { Length: > 0 } page)
        {
            using var request = new HttpRequest("HEAD", WebView.AddressOf(page)) { TimeLimit = NewsPatience }.Send();
            yield return request;
            latest = request is { Error: null, Status: 200 } ? request.Header("ETag") ?? "" : "";
            if (latest.Length == 0)
                Log.Warning($"[QXNotification] the page of the news does not tell its age: {request.Error ?? $"status {request.Status}"}");
        }
        if (latest.Length == 0 || latest == Prefs.Get(KSGlobalDefine.PLAYERPREFS_NEWS_NOTICE))
            yield break;
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_NEWS_NOTICE, latest);
        // A player who leaves the town before the badge is there finds it when he comes back.
        Save(ENotifyID.News, 1, notify: false);
        OnEVTNotify.Raise((ENotifyID.FirstNews, 0));
        yield return new Seconds(NoticeTime);
        OnEVTNotify.Raise((ENotifyID.News, Check(ENotifyID.News)));
    }
}
