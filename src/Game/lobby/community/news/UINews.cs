using AutoGen;

namespace Quorvex.Game;

/// <summary>What is new in the game: headlines to swipe, a list below them, and articles.</summary>
[Window("NEWS_WINDOW")]
public sealed class UINews : UIAnimatedWindow
{
    private const string NEWS_BUNDLE = "news/bundle", NEWS_ART_BUNDLE = "news/art";
    private const int MostHeadlines = 3;

    [Slot] private Node _SubFrame, _HeadlineRoot, _NewsTitleRoot, _ContentFrame, _ContentRoot;
    [Slot] private Node[] _Toggles = [];
    [Slot] private ScrollView _VerticalScrollRect, m_ContentScroll;
    [Slot] private Button _PreviousObj, _NextObj, m_BackButton;
    [Slot] private Image _BigImage;
    [Slot] private Node m_PictureFrame;
    [Slot] private Label m_NoteText;

    /// <summary>The titles that have an article, in the order of the list.</summary>
    private readonly List<UINewsTitle> articles = [];

    private UINewsTitle? shown;

    /// <summary>Names the latest piece that is out; empty when there is none.</summary>
    public static string Latest => Published(ENewsType.Title).FirstOrDefault() is { } news ? $"{news.SerialNumber}" : "";

    /// <param name="drag2Title">A title to scroll to, or nothing.</param>
    public void Show(string drag2Title)
    {
        Show();
        Assign();
        if (_NewsTitleRoot.Child(drag2Title) is UiNode title)
            _VerticalScrollRect.Show(title);
    }

    /// <summary>From an article to the list.</summary>
    public override bool GoBack()
    {
        if (shown is null)
            return false;
        ShowList();
        return true;
    }

    protected override void OnCreate()
    {
        _PreviousObj.Click.Add(() => Turn(-1));
        _NextObj.Click.Add(() => Turn(1));
        m_BackButton.Click.Add(() =>
        {
            if (!GoBack()) Close();
        });
    }

    /// <summary>News that are out, the latest first.</summary>
    private static IEnumerable<News> Published(ENewsType type) => CoreObjectProxyManager.Instance.getStaticCoreObjects<News>()
        .Where(news => news.Type == type && NameOf(news).Length > 0 && RecordTexts.Date(news, news.StartDate) <= Lookups.UtcNow)
        .OrderByDescending(static news => RecordTexts.Date(news, news.StartDate));

    /// <summary>The template for the player's language.</summary>
    private static string NameOf(News news) => news.getAttribute(QXLocalization.Instance.Locale).ToString();

    private void Assign()
    {
        Clear(_HeadlineRoot);
        Clear(_NewsTitleRoot);
        articles.Clear();
        var headlines = Published(ENewsType.Headline).Take(MostHeadlines).ToList();
        foreach (var news in headlines)
            Make(news, _HeadlineRoot);
        for (var i = 0; i < _Toggles.Length; i++)
            _Toggles[i].Active = i < headlines.Count;
        foreach (var news in Published(ENewsType.Title).Take(KSGameConfigDataCenter.GConfig.NewsMax))
        {
            if (Make(news, _NewsTitleRoot)?.GetBelow<UINewsTitle>() is not { } title)
                continue;
            title.Assign(news, ShowContent);
            if (title.LinkPrefab.Length > 0)
                articles.Add(title);
        }
        ShowList();
    }

    private void ShowList()
    {
        shown = null;
        (_SubFrame.Active, _ContentFrame.Active) = (true, false);
        m_NoteText.Text = QXLocalization.Get(KSGlobalString.NEWS_NOTE);
    }

    /// <summary>An article that is missing leaves the list as it is.</summary>
    private void ShowContent(UINewsTitle data)
    {
        if (data.LinkPrefab.Length == 0 || AssetBundleLoader.LoadAsset<Node>(NEWS_BUNDLE, data.LinkPrefab) is not { } template)
            return;
        shown = data;
        Clear(_ContentRoot);
        template.Instantiate(_ContentRoot);
        _BigImage.Sprite = data.BigImageAsset.Length == 0 ? null : AssetBundleLoader.LoadAsset<Sprite>(NEWS_ART_BUNDLE, data.BigImageAsset);
        m_PictureFrame.Active = _BigImage.Sprite is not null;
        (_SubFrame.Active, _ContentFrame.Active) = (false, true);
        m_ContentScroll.Position = 1;
        m_NoteText.Text = data.Age;
        var at = articles.IndexOf(data);
        (_PreviousObj.Node.Active, _NextObj.Node.Active) = (at > 0, at < articles.Count - 1);
    }

    private void Turn(int step)
    {
        if (shown is not null && articles.ElementAtOrDefault(articles.IndexOf(shown) + step) is { } next)
            ShowContent(next);
    }

    /// <summary>The name by which <see cref="Show(string)"/> finds it is the same in all languages.</summary>
    private static Node? Make(News news, Node parent)
    {
        var made = AssetBundleLoader.LoadAsset<Node>(NEWS_BUNDLE, NameOf(news))?.Instantiate(parent);
        made?.Name = news.zh_tw;
        return made;
    }

    private static void Clear(Node parent)
    {
        foreach (var child in parent.Children.ToArray())
            child.Destroy();
    }
}
