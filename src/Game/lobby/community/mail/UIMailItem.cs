/*
 * Shows one letter and answers its buttons. SetAttachment stores the letter and has to run before
 * a click, because the handlers and IsLink read it. A message that starts with a web address turns
 * the letter into a link: its click asks before opening the browser, while other letters go
 * straight to UILobby.MailReceive, which takes the gifts and removes the letter.
 */
using System.Globalization;

namespace Quorvex.Game;

/// <summary>A letter: what it says, what lies in it, and the button that takes that out. One that is an address leads there.</summary>
public sealed class UIMailItem : Component
{
    /// <summary>
    /// Divides a mail ID down to its timestamp: 1,700,000,000,123,456 becomes 1,700,000,000, as
    /// whole-number division drops the last six digits.
    /// </summary>
    private const ulong Millionths = 1_000_000;

    [Slot] private Image m_TypeIcon;
    [Slot] private Label m_DataText, m_CaptionText, m_ContentText;
    [Slot] private Node m_GiftRow, m_PlainRow;
    [Slot] private Button m_RedeemButton, m_LinkButton, m_DeleteButton;
    [Slot] private UIMailAttachment[] m_Attachments = [];

    private MailContent? mail;

    private bool IsLink => mail!.Message.StartsWith("http://", StringComparison.Ordinal) || mail.Message.StartsWith("https://", StringComparison.Ordinal);

    public void SetAttachment(MailContent content)
    {
        mail = content;
        var gifts = content.Attachments.Attachment;
        // A type without a picture of its own falls back to Mail0.
        m_TypeIcon.Sprite = KSSpriteManager.GetSprite($"Mail{(int)content.Type}") ?? KSSpriteManager.GetSprite("Mail0");
        var age = Lookups.UtcNow - KSChestConfigDataCenter.ConvertTimestamp((long)(content.MailID / Millionths));
        // A device clock that runs behind would give a negative age, so that counts as zero.
        m_DataText.Text = KSGameTools.TimeSpan2String(age > TimeSpan.Zero ? age : TimeSpan.Zero, single: true);
        m_CaptionText.Text = Localize(content.Title);
        m_ContentText.Text = IsLink ? Text.Escape(content.Message) : Localize(content.Message);
        (m_GiftRow.Active, m_PlainRow.Active) = (gifts.Count > 0, gifts.Count == 0);
        (m_LinkButton.Node.Active, m_DeleteButton.Node.Active) = (IsLink, !IsLink);
        // The tiles are fixed and used again for each letter, so surplus ones must be hidden: with
        // two gifts and four tiles, the last two go off.
        for (var i = 0; i < m_Attachments.Length; i++)
        {
            m_Attachments[i].Node.Active = i < gifts.Count;
            if (i < gifts.Count)
                m_Attachments[i].Show(gifts[i]);
        }
    }

    protected override void OnCreate()
    {
        // One handler serves all three buttons; the message, not the button, decides what happens.
        foreach (var button in (Button[])[m_RedeemButton, m_LinkButton, m_DeleteButton])
            button.Click.Add(OnRedeemClicked);
    }

    /// <summary>The server names its texts by number, so that everybody reads his own language.</summary>
    private static string Localize(string text) =>
        int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var id) && QXLocalization.Get(id) is { Length: > 0 } local
            ? local : Text.Escape(QXLocalization.FixDynamic(text));

    private void OnRedeemClicked()
    {
        if (IsLink) StartTask(HandleUrlContent());
        else UILobby.Instance?.MailReceive(mail!.MailID);
    }

    /// <summary>
    /// Opening the address ends here and keeps the letter. Only a player who declines that is asked
    /// whether to remove it.
    /// </summary>
    private IEnumerator HandleUrlContent()
    {
        var open = UIMessage.Ask(KSGlobalString.MAIL_OPEN_LINK, yes: KSGlobalString.OPEN);
        yield return open;
        if (open.IsYes)
        {
            Platform.OpenAddress(mail!.Message);
            yield break;
        }
        var remove = UIMessage.Ask(KSGlobalString.MAIL_REMOVE, yes: KSGlobalString.MAIL_DELETE);
        yield return remove;
        if (remove.IsYes)
            UILobby.Instance?.MailReceive(mail!.MailID);
    }
}
