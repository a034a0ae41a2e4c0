using System.Collections;

namespace Quorvex.Game;

/// <summary>Offers to buy exactly the gold that is missing, with diamonds.</summary>
public sealed class UIShopDialogGold : UIAnimatedWindow
{
    [Slot] private Label _Text, m_Needs;

    private TaskHandle? _BuyState;

    /// <summary>The player has the diamonds.</summary>
    public bool IsEnough { get; private set; }

    /// <summary>The gold that is missing.</summary>
    public int Needs { get; private set; }

    /// <summary>The diamonds that it costs.</summary>
    public int Price => KSShopConfigDataCenter.GetResourceCost(Needs);

    /// <param name="price">What the player wants to pay.</param>
    /// <param name="handler">Who hears when the dialog has closed.</param>
    public void Assign(int price, IGenericWindowHandler? handler = null)
    {
        IsEnough = false;
        if (QXClient.Account is not { } account || account.Gold >= price)
        {
            Close();
            return;
        }
        Needs = price - account.Gold;
        IsEnough = account.Diamond >= Price;
        m_Needs.Text = $"+{Needs:N0}";
        _Text.Text = KSGameTools.Price(Price, account.Diamond, "1");
        Show(handler);
    }

    public void OnGUIClickBuy()
    {
        if (!IsEnough)
        {
            Close();
            UILobby.Instance?.ShowBuyStoneWindow();
        }
        else if (_BuyState is not { IsRunning: true } && UILobby.Instance is { } lobby)
        {
            _BuyState = StartTask(Buy(lobby));
        }
    }

    private IEnumerator Buy(UILobby lobby)
    {
        yield return UILobby.Cover(lobby.ShopBuyResource(Needs));
        Close();
    }
}
