namespace Quorvex.Game;

/// <summary>Offers to buy exactly the gold that is missing, with diamonds. It goes when the player has enough.</summary>
[Window("BUYGOLD_WINDOW")]
public sealed class UIShopDialogGold : UIAnimatedWindow
{
    [Slot] private Label _Text, m_Needs;

    private int wanted;

    /// <summary>The player has the diamonds.</summary>
    public bool IsEnough => QXClient.Account?.Diamond >= Price;

    /// <summary>The gold that is missing.</summary>
    public int Needs => Math.Max(0, wanted - (QXClient.Account?.Gold ?? 0));

    /// <summary>The diamonds that it costs.</summary>
    public int Price => KSShopConfigDataCenter.GetResourceCost(Needs);

    /// <param name="price">What the player wants to pay.</param>
    /// <param name="handler">Hears when the dialog has closed.</param>
    public void Assign(int price, IGenericWindowHandler? handler = null)
    {
        wanted = price;
        if (Needs > 0)
            Show(handler);
        Refresh();
    }

    public void OnGUIClickBuy()
    {
        if (IsEnough)
        {
            UILobby.Instance?.ShopBuyResource(Needs);
            return;
        }
        Close();
        UILobby.Instance?.ShowBuyStoneWindow();
    }

    protected override void OnCreate() => this.Follow(Refresh);

    private void Refresh()
    {
        if (Needs == 0)
            Close();
        m_Needs.Text = Text.Of($"+{Needs:N0}");
        _Text.Text = KSGameTools.Price(Price, QXClient.Account?.Diamond, "1");
    }
}
