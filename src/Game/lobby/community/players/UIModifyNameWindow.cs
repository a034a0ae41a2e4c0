/*
 * Checks a new name and passes it to the lobby, closing when the request is taken on.
 */
namespace Quorvex.Game;

/// <summary>The player chooses his name.</summary>
[Window("ModifyName_WINDOW")]
public sealed class UIModifyNameWindow : UIAnimatedWindow
{
    [Slot] private Button m_RenameButton;
    [Slot] private TextInput m_NameInputField;

    /// <summary>
    /// Puts the current name back each time the window comes to the front, replacing unsent input.
    /// </summary>
    public override void OnAssignForeground()
    {
        m_NameInputField.Text = QXClient.Account?.PlayerName ?? "";
        base.OnAssignForeground();
    }

    protected override void OnCreate()
    {
        m_NameInputField.Hint = QXLocalization.Get(KSGlobalString.RENAME_HINT);
        m_RenameButton.Click.Add(ApplyRename);
    }

    private void ApplyRename()
    {
        var name = m_NameInputField.Text.Trim();
        // Zero means no fault; another number is the text to show.
        if (PublicText.FaultOf(name) is not 0 and var fault)
            UIMessage.Hint(fault);
        else if (UILobby.Instance?.SetPlayerName(name) == true)
            Close();
    }
}
