/*
 * Shows the mailbox as a list that fetches its letters in pages through UILobby.Request. OnCreate
 * builds the list, Show starts it, and Remove drops one letter by its ID. Each change the list
 * reports updates the sign for an empty box and the mail notification.
 */
namespace Quorvex.Game;

/// <summary>The player's mailbox.</summary>
[Window("MAIL_WINDOW")]
public sealed class UIMailWindow : UIAnimatedWindow
{
    [Slot] private UIRowList m_Controller;
    [Slot] private Node m_EmptyObject;

    /// <summary>
    /// Made in OnCreate, which has to run before Show or Remove.
    /// </summary>
    private PagedList<UIMailItem, MailContent> mails = null!;

    /// <summary>Opens at the newest mail.</summary>
    public new void Show()
    {
        base.Show();
        mails.Start();
    }

    /// <summary>The server no longer has this one.</summary>
    public void Remove(ulong id) => mails.Remove(mail => mail.MailID == id);

    protected override void OnCreate()
    {
        mails = new(
            this, m_Controller,
            static (offset, count, got) => UILobby.Request(() => QXClient.MailList((ushort)offset, (ushort)count, false), null, page => got(page.Contents)),
            static mail => mail.MailID, static (row, mail) => row.SetAttachment(mail));
        mails.Changed.Add(() =>
        {
            m_EmptyObject.Active = mails.Items.Count == 0;
            QXNotification.Refresh(ENotifyID.Mail);
        });
    }
}
