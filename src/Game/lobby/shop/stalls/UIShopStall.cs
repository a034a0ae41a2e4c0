using System.Collections;
using AutoGen;

namespace Quorvex.Game;

/// <summary>Shows what the shop offers of one kind, and the time until that changes. With nothing to sell it is not there.</summary>
public sealed class UIShopStall : Component
{
    private const double PopTime = 0.3, PopDelay = 0.15, PopPause = 0.06;
    private const float PopFrom = 0.8f;

    [Slot] private EShopType _ShopType;
    [Slot(Optional = true)] private Label? _Title;
    [Slot(Optional = true)] private UICountdown? _Time;
    [Slot] private Node m_Goods;
    [Slot] private UIShopItem m_ItemPrefab;

    private readonly List<UIShopItem> items = [];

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
        if (ShopType is EShopType.Card or EShopType.Material)
            articles = [.. articles.OrderBy(static article => article.Rarity)];
        Node.Active = articles.Count > 0;
        ShowHead();
        while (items.Count < articles.Count)
            items.Add(m_ItemPrefab.Instantiate(m_Goods));
        for (var i = 0; i < items.Count; i++)
        {
            items[i].Node.Active = i < articles.Count;
            if (i < articles.Count)
                items[i].Assign(articles[i], static article => UIShop.Instance?.Ask(article));
        }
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
        if (Config?.TitleID is [var title, ..])
            _Title?.Text = Text.Format(QXLocalization.Get(title.ID), Config.BannerPeriod / 86400);
        _Time?.Node.Parent!.Active = RefreshTime != DateTime.MaxValue;
        if (RefreshTime != DateTime.MaxValue)
            _Time?.Run(RefreshTime);
    }
}
