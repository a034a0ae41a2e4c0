using AutoGen;

namespace Quorvex.Game;

/// <summary>
/// The question before something is bought. Copies can be bought one by one, when it stays open with the next price, or all at once.
/// </summary>
public sealed class UIShopConfirm : UIAnimatedWindow
{
    private const float ButtonHeight = 146, WordsHeight = 160, LeastHeight = 830;

    [Slot] private UIShopItem m_Item;
    [Slot] private Label m_Words, _Buy1Label, m_Price1, _Buy50Label, m_Price50;
    [Slot] private Node _Buy50;
    [Slot] private UiNode m_Odds;
    [Slot] private Button m_CardButton;

    private ShopArticle? article;

    public void Assign(ShopArticle offer)
    {
        article = offer;
        Show();
    }

    /// <summary>The same article, of which there are fewer now.</summary>
    public void Refresh(ShopArticle offer)
    {
        article = offer;
        if (isShown)
            Fill();
    }

    /// <summary>The player may have more gold when he comes back from buying some.</summary>
    public override void OnAssignForeground()
    {
        Fill();
        base.OnAssignForeground();
    }

    public void OnGUIClickBuy() => Buy(1);
    public void OnGUIClickBuy50() => Buy(article?.InStock ?? 0);

    public void OnGUIShowChanceOf()
    {
        if (article?.Chest is { } chest)
            UILobby.Instance?.PopupChanceOfChest(m_Odds, chest);
    }

    public void OnGUIShowCardInfo()
    {
        if (CardID is not { } id || UILobby.Instance is not { } lobby)
            return;
        if (UICard.Find(id) is { entityData: not null } view)
            lobby.ShowCardInfo(view, showBottomToolbar: false);
        else if (Card.Resolve(id) is { } card)
            lobby.ShowCardInfo(card, level: 1);
    }

    /// <summary>Only a single card has more to tell than the window does.</summary>
    private int? CardID => article is { Contents: [{ What: { Category: Card.Category, ID: var id } }] } ? id : null;

    private void Fill()
    {
        if (article is not { } offer)
            return;
        m_TitleText?.Text = offer.Name;
        m_Item.Assign(offer);
        var sellsMany = offer is { IsCopy: true, InStock: > 1 };
        m_Words.Text = WordsOf(offer);
        m_Odds.Active = offer.Chest is not null;
        m_CardButton.Enabled = CardID is not null;
        _Buy1Label.Text = sellsMany ? Text.Format(QXLocalization.Get(KSGlobalString.SHOP_CARD_CONFIRM_1), 1) : QXLocalization.Get(KSGlobalString.BUY);
        m_Price1.Text = offer.PriceText(1);
        _Buy50.Active = sellsMany;
        Height = LeastHeight + (m_Words.Text.Length > 0 ? WordsHeight : 0) + (sellsMany ? ButtonHeight : 0);
        if (!sellsMany)
            return;
        _Buy50Label.Text = Text.Format(QXLocalization.Get(KSGlobalString.SHOP_CARD_CONFIRM_1), offer.InStock);
        m_Price50.Text = offer.PriceText(offer.InStock);
    }

    private static string WordsOf(ShopArticle offer)
    {
        if (offer.IsCopy)
            return Text.Format(QXLocalization.Get(KSGlobalString.SHOP_RISING), offer.InStock);
        if (offer.Chest is not { } chest)
            return "";
        var facts = KSChestConfigDataCenter.GetChestConfig(chest.SerialNumber);
        var gold = facts.ResourceMax > facts.ResourceMin
            ? Text.Format(QXLocalization.Get(KSGlobalString.SHOP_RANGE), facts.ResourceMin, facts.ResourceMax) : $"{facts.ResourceMin:N0}";
        string[] words =
        [
            // Alone, it has its number of cards under the picture.
            offer.Contents.Count > 1 ? $"<sprite=cards> {facts.Total:N0}   " : "",
            facts.ResourceMax > 0 ? $"<sprite=0> {gold}\n" : "",
            KSGameTools.ContainsAtLeast(chest.SerialNumber),
            offer.Promise is { What: { Category: Item.Category, ID: var item }, Amount: var count } ? $"\n{QXAssets.GetMaterial(item).name} {count}" : "",
        ];
        return string.Concat(words);
    }

    private void Buy(int count)
    {
        if (article is not { } offer || UILobby.Instance is not { } lobby || count < 1)
            return;
        if (offer.CanPay(count))
        {
            lobby.BuyShop(offer.Shop, offer.ID, count);
        }
        else if (offer.IsCopy)
        {
            lobby.ShowBuyGoldWindow(offer.PriceOf(count), null);
        }
        else if (offer.CostType == EShopCostType.Resource)
        {
            lobby.PopLocalizedHint(KSGlobalString.SHOP_BUY_FAIL_3);
            UIShop.Instance?.Drag2Gold();
        }
        else
        {
            lobby.PopLocalizedHint(KSGlobalString.SHOP_BUY_FAIL_2);
            UIShop.Instance?.Drag2Stone();
        }
    }
}
