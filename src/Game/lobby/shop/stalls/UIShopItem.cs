using AutoGen;

namespace Quorvex.Game;

/// <summary>An article on its shelf, on a banner or in the question before it is bought.</summary>
public sealed class UIShopItem : Component, IPointerClick
{
    [Slot] private GoodsPicture m_Picture;
    [Slot(Optional = true)] private Button? m_Buy;
    [Slot(Optional = true)] private Label? m_Name, m_Amount, m_Note, m_Triple;

    // How far the player has come with the card.
    [Slot(Optional = true)] private Image? m_Progress;
    [Slot(Optional = true)] private Label? m_Owned;

    // A pack shows what is in it, in place of one amount.
    [Slot(Optional = true)] private Node[] m_Plates = [];
    [Slot(Optional = true)] private GoodsPicture[] m_Contents = [];
    [Slot(Optional = true)] private Label[] m_Counts = [];

    private Action<ShopArticle>? tapped;

    public ShopArticle? Article { get; private set; }

    /// <param name="article">What is shown.</param>
    /// <param name="onTap">Hears of its button.</param>
    /// <param name="title">Stands above it. It need not be named twice.</param>
    public void Assign(ShopArticle article, Action<ShopArticle>? onTap = null, string title = "")
    {
        (Article, tapped) = (article, onTap);
        m_Name?.Text = article.Name;
        m_Name?.Node.Active = !title.StartsWith(article.Name, StringComparison.OrdinalIgnoreCase);
        article.Show(m_Picture);
        m_Amount?.Text = m_Plates.Length > 0 ? "" : article.Amount;
        var isSold = article.InStock < 1;
        m_Buy?.Interactable = !isSold;
        m_Buy?.Node.GetBelow<Label>()?.Text = isSold ? QXLocalization.Get(KSGlobalString.SHOP_GOT_ITEM_3) : article.PriceText(1);
        m_Note?.Text = NoteOf(article);
        m_Triple?.Text = article.Triple;
        m_Triple?.Node.Parent!.Active = article.Triple.Length > 0;
        ShowProgress(article);
        ShowContents(article);
    }

    /// <summary>Anywhere on the article is as good as on its button.</summary>
    public void OnPointerClick(PointerEvent pointer)
    {
        if (m_Buy is { IsUsable: true })
            tapped?.Invoke(Article!);
    }

    protected override void OnCreate() => m_Buy?.Click.Add(() => tapped?.Invoke(Article!));

    private static string NoteOf(ShopArticle article) => article switch
    {
        { InStock: < 1 } or { InStock: int.MaxValue } => "",
        { IsCopy: true, InStock: > 1 } => QXLocalization.Get(KSGlobalString.SHOP_NEXT_PRICE, article.PriceOf(2) - article.PriceOf(1)),
        { IsCopy: false } when ShopItem.Resolve(article.ID) is { Times: > 1 and var times } =>
            QXLocalization.Get(KSGlobalString.SHOP_ONE_GRID_CONFIRM_2, article.InStock, times),
        _ => "",
    };

    private void ShowProgress(ShopArticle article)
    {
        if (m_Progress is null || m_Owned is null)
            return;
        m_Progress.Node.Parent!.Active = article.IsCopy;
        if (article.Shop == EShopType.Material)
        {
            m_Progress.Fill = 1;
            m_Owned.Text = Text.Of($"{KSItemDataCenter.GetHoldItem(article.ID)?.Count ?? 0:N0}");
            return;
        }
        var held = KSCardDataCenter.GetHoldCard(article.ID, QXClient.Account);
        var count = held?.Count ?? 0;
        var next = Card.Resolve(article.ID)?.LookupNextNum(held?.Lv ?? 1)?.Number ?? 0;
        m_Progress.Fill = next > 0 ? Math.Min(1, count / (float)next) : 1;
        m_Progress.Sprite = Assets.Art.Sprite(next == 0 ? "panels/bar.bar-gold" : count >= next ? "panels/bar.bar-green" : "panels/bar");
        m_Owned.Text = KSGameTools.Copies2String(count, next);
    }

    private void ShowContents(ShopArticle article)
    {
        if (m_Plates.Length == 0)
            return;
        ShopArticle.Part[] parts = article.Promise is { } promise ? [.. article.Contents, promise] : [.. article.Contents];
        for (var i = 0; i < m_Plates.Length; i++)
        {
            m_Plates[i].Active = i < parts.Length;
            if (i >= parts.Length)
                continue;
            parts[i].Show(m_Contents[i]);
            m_Counts[i].Text = parts[i].Amount;
        }
    }
}
