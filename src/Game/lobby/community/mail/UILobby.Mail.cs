namespace Quorvex.Game;

/// <summary>Mail, and codes that bring some.</summary>
public sealed partial class UILobby
{
    public void ShowMailWindow() => DoWork(Open<UIMailWindow>(static window => window.Show()));

    public void ShowRedeemCodeWindow() => DoWork(Open<UIRedeemCodeWindow>(static window => window.Show()));

    /// <summary>Takes out what lies in a mail, and the mail away.</summary>
    public void MailReceive(ulong mailID) => DoWork(
        () => QXClient.MailReceive(mailID), new(ClientErrors.GetMail, static _ => KSGlobalString.MAIL_GOT_FAIL), mail =>
        {
            UIWindowManager.FindWindow<UIMailWindow>()?.Remove(mailID);
            // A chest shows its contents by itself.
            if (mail.Attachment is { Count: > 0 } gifts && !gifts.Exists(static gift => gift.CID.Category == AutoGen.ChestConfig.Category))
                UIMessage.Tell(KSGlobalString.MAIL_GOT_ATTACHMENT);
        });

    /// <returns>False when the lobby is busy, and the code has to be sent again.</returns>
    public bool PerformRedeem(string code) => DoWork(Do_PerformRedeem(code));

    private static IEnumerator Do_PerformRedeem(string code)
    {
        var ask = Ask(() => QXClient.RedeemCode(code));
        yield return ask;
        UIMessage.Tell(ask.error switch
        {
            ErrorCode.SUCCEED => KSGlobalString.REDEEM_DONE,
            ErrorCode.ERROR_SHORT_OF_RESOURCE => KSGlobalString.REDEEM_USED,
            ErrorCode.ERROR_WAIT_FOR_MORE => KSGlobalString.REDEEM_WAIT,
            _ => KSGlobalString.REDEEM_UNKNOWN,
        });
        QXNotification.Refresh(ENotifyID.Mail);
    }
}
