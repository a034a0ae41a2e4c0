namespace Quorvex.Game;

/// <summary>Gives out a code by which another device gets this account, and takes the code of another one.</summary>
[Window("TRANSFERACCOUNT_WINDOW")]
public sealed class UITransferAccountWindow : UIAnimatedWindow
{
    [Slot] private Button m_TransferButton, m_RequestCodeButton, m_CopyCodeButton;
    [Slot] private TextInput m_CodeInputField;
    [Slot] private Label m_RequestText;
    [Slot] private UICountdown m_CountDownText;

    /// <summary>The typed code goes; one that was given out stays as long as it is valid.</summary>
    public override void OnAssignForeground()
    {
        if (!isShown)
        {
            m_CodeInputField.Text = "";
            // It may have been closed while it waited for a code.
            m_RequestCodeButton.Interactable = !m_CountDownText.Node.Active;
        }
        m_TransferButton.Interactable = m_CodeInputField.Text.Length > 0;
        base.OnAssignForeground();
    }

    protected override void OnCreate()
    {
        m_CodeInputField.Hint = QXLocalization.Get(KSGlobalString.CODE_HINT);
        m_CodeInputField.Changed.Add(text => m_TransferButton.Interactable = text.Length > 0);
        m_TransferButton.Click.Add(() => UILobby.Instance?.SetTransferCode(m_CodeInputField.Text.Trim()));
        m_RequestCodeButton.Click.Add(() => StartTask(Do_RequestCode()));
        m_CopyCodeButton.Click.Add(() =>
        {
            Platform.Clipboard = m_RequestText.Text;
            UIMessage.Hint(KSGlobalString.TRANSFER_COPIED);
        });
        Reset();
    }

    private void Reset()
    {
        m_CountDownText.Node.Active = false;
        m_CopyCodeButton.Interactable = false;
        m_RequestCodeButton.Interactable = true;
        (m_RequestText.Look, m_RequestText.Text) = ("muted", QXLocalization.Get(KSGlobalString.TRANSFER_ASK_CODE));
    }

    private IEnumerator Do_RequestCode()
    {
        m_RequestCodeButton.Interactable = false;
        var request = UILobby.Ask(QXClient.applyAccountTransfer);
        yield return request;
        if (request.IsRefused(ClientErrors.ApplyAccountTransfer))
        {
            m_RequestCodeButton.Interactable = true;
            yield break;
        }
        (m_RequestText.Look, m_RequestText.Text) = ("title", request.data.Code);
        m_CopyCodeButton.Interactable = m_CountDownText.Node.Active = true;
        m_CountDownText.Run(
            Lookups.UtcNow.AddSeconds(request.data.TTL), Reset,
            static left => QXLocalization.Get(KSGlobalString.TRANSFER_VALID, KSGameTools.TimeSpan2String(left)));
    }
}
