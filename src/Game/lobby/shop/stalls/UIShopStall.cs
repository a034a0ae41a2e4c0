using AutoGen;

namespace Quorvex.Game;

/// <summary>Shows what the shop offers of one kind, and the time until that changes. With nothing to sell it is not there.</summary>
public sealed class UIShopStall : Component
{
    /// <summary>Decorations by the names of stalls and star signs, so that new content can bring a new offer.</summary>
    public const string BUNDLE = "shop/bundle";

    private const double PopTime = 0.3, PopDelay = 0.15, PopPause = 0.06;
    private const float PopFrom = 0.8f;

    [Slot] private EShopType _ShopType;
    [Slot] private Label _Title;
    [Slot] private UICountdown _Time;

    /// <summary>The number of the text that says what the time counts.</summary>
    [Slot] private int m_TimeText;

    /// <summary>What the law of Korea wants to be said.</summary>
    [Slot(Optional = true)] private Label? _DescKR;

    [Slot(Optional = true)] private Node? _BundleDummy;
    [Slot] private Node m_Goods;
    [Slot] private UIShopItem m_ItemPrefab;

    /// <summary>Stands in the place of the goods when none is left. Elsewhere they stay, each with its own mark.</summary>
    [Slot(Optional = true)] private Node? m_SoldOut;

    /// <summary>So many of the goods are shown: the first ones that can still be bought.</summary>
    [Slot] private int m_Places = int.MaxValue;

    private readonly List<UIShopItem> items = [];
    private string decoration = "";

    public EShopType ShopType
    {
        get => _ShopType;
        set => _ShopType = value;
    }

    /// <summary>When new goods come, in UTC; the largest date when they never do.</summary>
    public DateTime RefreshTime { get; private set; } = DateTime.MaxValue;

    public ShopConfig? Config { get; private set; }

    public void Assign()
    {
        var stall = QXClient.Shops.Find(shop => shop.Type == ShopType);
        Config = stall is null ? KSShopConfigDataCenter.GetShop(ShopType) : ShopConfig.Resolve(stall.ID);
        RefreshTime = stall is { Refresh: > 0 and var refresh } ? KSChestConfigDataCenter.ConvertTimestamp(refresh) : DateTime.MaxValue;
        List<ShopArticle> articles = [.. Entries(stall).Select(entry => new ShopArticle(ShopType, entry))];
        if (articles.Count > m_Places)
            articles = [.. articles.OrderByDescending(static article => article.InStock > 0).Take(m_Places)];
        if (ShopType is EShopType.Card or EShopType.Material)
            articles = [.. articles.OrderBy(static article => article.Rarity)];
        Node.Active = articles.Count > 0;
        if (Node.Active)
        {
            ShowHead();
            Decorate(ShopType == EShopType.Zodiac ? ShopArticle.OfStarSign("Zodiac") : $"{ShopType}");
        }
        while (items.Count < articles.Count)
            items.Add(m_ItemPrefab.Instantiate(m_Goods));
        for (var i = 0; i < items.Count; i++)
        {
            items[i].Node.Active = i < articles.Count;
            if (i < articles.Count)
                items[i].Assign(articles[i], static article => UIShop.Instance?.Ask(article), _Title.Text);
        }
        m_SoldOut?.Active = articles.TrueForAll(static article => article.InStock < 1);
        m_Goods.Active = m_SoldOut is not { Active: true };
    }

    public ShopArticle? Find(int id) => items.Find(item => item.Node.Active && item.Article?.ID == id)?.Article;

    /// <summary>The goods pop up one after another.</summary>
    public void Present()
    {
        for (var i = 0; i < items.Count; i++)
            StartTask(Pop(items[i].Node, PopDelay + i * PopPause));
    }

    private static IEnumerator Pop(Node item, double wait)
    {
        item.LocalScale = new(PopFrom, PopFrom, 1);
        yield return new Seconds(wait);
        yield return QXAnimator.TweenNumberUnscaled(PopFrom, 1, PopTime, Ease.OutBack, size => item.LocalScale = new(size, size, 1));
    }

    private IEnumerable<QXShopItem> Entries(QXShop? stall) =>
        stall?.Items.OfType<QXShopItem>() ?? KSShopConfigDataCenter.GetShopList(ShopType) ?? [];

    private void ShowHead()
    {
        if (ShopType == EShopType.Zodiac)
            _Title.Text = ShopArticle.StarSign;
        else if (Config?.TitleID is [var title, ..])
            _Title.Text = QXLocalization.Get(title.ID, Config.BannerPeriod / 86400);
        _DescKR?.Node.Active = ShopType == EShopType.Stone && QXLocalization.Instance.Locale == QXLocalization.LANG_KR;
        _Time.Node.Parent!.Active = RefreshTime != DateTime.MaxValue;
        if (RefreshTime != DateTime.MaxValue)
            _Time.Run(RefreshTime, format: left => QXLocalization.Get(m_TimeText, KSGameTools.TimeSpan2String(left)));
    }

    private void Decorate(string name)
    {
        if (_BundleDummy is null || name == decoration)
            return;
        decoration = name;
        StartTask(CoLoadBundle(_BundleDummy, name));
    }

    /// <summary>Until it is there, or where there is none, the goods stand on what the template gives.</summary>
    private IEnumerator CoLoadBundle(Node place, string name)
    {
        var load = AssetBundleLoader.LoadAssetAsync(BUNDLE, name, typeof(Node));
        yield return load;
        if (name != decoration || load.asset is not Node template)
            yield break;
        foreach (var old in place.Children.ToArray())
            old.Destroy();
        template.Instantiate(place);
    }
}
