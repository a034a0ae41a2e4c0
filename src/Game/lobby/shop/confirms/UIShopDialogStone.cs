namespace Quorvex.Game;

/// <summary>Diamonds are missing: leads to where they are.</summary>
[Window("BUYSTONE_WINDOW")]
public sealed class UIShopDialogStone : UIAnimatedWindow
{
    public void OnGUIClickBuy()
    {
        while (UIWindowManager.TopWindow is { } window)
            window.Close();
        UILobby.Instance?.GotoStone();
    }
}
