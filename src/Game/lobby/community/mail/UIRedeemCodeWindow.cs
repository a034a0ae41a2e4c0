/*
 * Sends the typed code through the lobby and closes as soon as the lobby takes it on, without
 * waiting for the answer.
 */
namespace Quorvex.Game;

/// <summary>The player types a code for a gift.</summary>
[Window("REDEEMCODE_WINDOW")]
public sealed class UIRedeemCodeWindow : UIAnimatedWindow
{
    [Slot] private Button m_RedeemButton;
    [Slot] private TextInput m_NameInputField;

    protected override void OnCreate()
    {
        m_NameInputField.Hint = QXLocalization.Get(KSGlobalString.CODE_HINT);
        m_NameInputField.Changed.Add(text => m_RedeemButton.Interactable = text.Length > 0);
        m_RedeemButton.Interactable = false;
        m_RedeemButton.Click.Add(ApplyRedeem);
    }

    private void ApplyRedeem()
    {
        // A busy or missing lobby leaves the window open with the code still in it.
        if (UILobby.Instance?.PerformRedeem(m_NameInputField.Text) is not true)
            return;
        m_NameInputField.Text = "";
        Close();
    }
}
