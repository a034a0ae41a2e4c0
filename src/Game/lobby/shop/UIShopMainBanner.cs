using AutoGen;

namespace Quorvex.Game;

/// <summary>The carousel of the offers that are there for a few days only.</summary>
public sealed class UIShopMainBanner : Component
{
    [Slot] private Pager m_Pages;
    [Slot] private UIShopStall m_StallPrefab;
    [Slot] private ToggleGroup m_Marks;

    private readonly List<UIShopStall> stalls = [];

    public IReadOnlyList<UIShopStall> Stalls => stalls;

    /// <summary>The page that is shown stays.</summary>
    public void Assign()
    {
        List<EShopType> banners =
        [
            .. QXClient.Shops.Where(static shop => shop is { Type: >= EShopType.Banner1 and <= EShopType.Banner20, Items.Count: > 0 })
                .OrderBy(static shop => ShopConfig.Resolve(shop.ID)?.Order).Select(static shop => shop.Type),
        ];
        Node.Active = banners.Count > 0; // first: stalls load their decorations
        while (stalls.Count < banners.Count)
            stalls.Add(m_StallPrefab.Instantiate(m_Pages.Node));
        for (var i = 0; i < stalls.Count; i++)
        {
            stalls[i].Node.Active = i < banners.Count;
            if (i >= banners.Count)
                continue;
            stalls[i].ShopType = banners[i];
            stalls[i].Assign();
        }
        for (var i = 0; i < m_Marks.Node.Children.Count; i++)
            m_Marks.Node.Children[i].Active = i < banners.Count && banners.Count > 1;
    }

    protected override void OnCreate() => m_Pages.Marks = m_Marks;
}
