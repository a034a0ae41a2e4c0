using AutoGen;

namespace Quorvex.Game;

/// <summary>
/// The question before something is bought. It begins with one of it, however many the player can choose: whoever taps twice by
/// mistake has bought the cheapest. While copies are left it stays open.
/// </summary>
[Window("SHOPCONFIRM_WINDOW")]
public sealed class UIShopConfirm : UIAnimatedWindow
{
    private const float CountHeight = 122, WordsHeight = 160, LeastHeight = 830;

    [Slot] private UIShopItem m_Item;
    [Slot] private Label m_Words, _Buy1Label, m_Price;
    [Slot] private UIStepper m_Count;
    [Slot] private Button m_All, _Buy1;
    [Slot] private UiNode m_Odds;
    [Slot] private Button m_CardButton;

    /// <summary>What was asked for last.</summary>
    public ShopArticle? Article { get; private set; }

    public void Assign(ShopArticle offer)
    {
        Article = offer;
        m_Count.Reset(offer.InStock);
        m_Count.Set(1);
        Show();
    }

    /// <summary>The same article, of which there are fewer now, or the player's purse has changed.</summary>
    public void Refresh(ShopArticle offer)
    {
        Article = offer;
        if (isShown)
            Fill();
    }

    /// <summary>The player may have more gold when he comes back from buying some.</summary>
    public override void OnAssignForeground()
    {
        Fill();
        base.OnAssignForeground();
    }

    public void OnGUIClickBuy()
    {
        UIShop.Instance?.LookForNewGoods();
        if (!isShown || Article is not { } offer || UILobby.Instance is not { } lobby)
            return;
        if (offer.CanPay(Count))
        {
            if (lobby.BuyShop(offer.Shop, offer.ID, Count))
                m_Count.Set(1);
        }
        else if (offer.IsCopy)
        {
            lobby.ShowBuyGoldWindow(offer.PriceOf(Count));
        }
        else if (offer.CostType == EShopCostType.Resource)
        {
            UIMessage.Hint(KSGlobalString.SHOP_BUY_FAIL_3);
            UIShop.Instance?.Drag2Gold();
        }
        else
        {
            UIMessage.Hint(KSGlobalString.SHOP_BUY_FAIL_2);
            UIShop.Instance?.Drag2Stone();
        }
    }

    public void OnGUIShowChanceOf()
    {
        if (Article?.Chest is { } chest)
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

    protected override void OnCreate()
    {
        m_Count.Changed.Add(ShowPrice);
        m_All.Click.Add(m_Count.SetMax);
    }

    private int Count => m_Count.Value;

    /// <summary>Only a single card has more to tell than the window does.</summary>
    private int? CardID => Article is { Contents: [{ What: { Category: Card.Category, ID: var id } }] } ? id : null;

    private void Fill()
    {
        if (Article is not { } offer)
            return;
        m_TitleText?.Text = offer.Name;
        m_Item.Assign(offer);
        var sellsMany = offer is { IsCopy: true, InStock: > 1 };
        m_Words.Text = WordsOf(offer);
        m_Odds.Active = offer.Chest is not null;
        m_CardButton.Enabled = CardID is not null;
        m_All.Node.Parent!.Active = sellsMany;
        Height = LeastHeight + (m_Words.Text.Length > 0 ? WordsHeight : 0) + (sellsMany ? CountHeight : 0);
        m_Count.SetMost(offer.InStock);
        ShowPrice();
    }

    private void ShowPrice()
    {
        if (Article is not { } offer)
            return;
        _Buy1Label.Text = offer.IsCopy ? QXLocalization.Get(KSGlobalString.SHOP_CARD_CONFIRM_1, Count) : QXLocalization.Get(KSGlobalString.BUY);
        m_Price.Text = offer.PriceText(Count);
        _Buy1.Interactable = Count > 0;
    }

    private static string WordsOf(ShopArticle offer)
    {
        if (offer.IsCopy)
            return QXLocalization.Get(KSGlobalString.SHOP_RISING, offer.InStock);
        if (offer.Chest is not { } chest)
            return "";
        var facts = KSChestConfigDataCenter.GetChestConfig(chest.SerialNumber);
        var gold = facts.ResourceMax > facts.ResourceMin
            ? QXLocalization.Get(KSGlobalString.SHOP_RANGE, facts.ResourceMin, facts.ResourceMax) : Text.Of($"{facts.ResourceMin:N0}");
        string[] words =
        [
            // Alone, it has its number of cards under the picture.
            offer.Contents.Count > 1 ? Text.Of($"<sprite=cards> {facts.Total:N0}   ") : "",
            facts.ResourceMax > 0 ? $"<sprite=0> {gold}\n" : "",
            KSGameTools.ContainsAtLeast(chest.SerialNumber),
            offer.Promise is { What: { Category: Item.Category, ID: var item }, Amount: var count } ? $"\n{QXAssets.GetMaterial(item).name} {count}" : "",
        ];
        return string.Concat(words);
    }
}
