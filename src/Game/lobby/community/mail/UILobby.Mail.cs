using System.Collections;

namespace Quorvex.Game;

/// <summary>Mail, and codes that bring some.</summary>
public sealed partial class UILobby
{
    public void ShowMailWindow() => DoWork(Open<UIMailWindow>("MAIL_WINDOW", static window => window.Show()));

    public void ShowRedeemCodeWindow() => DoWork(Open<UIRedeemCodeWindow>("REDEEMCODE_WINDOW", static window => window.Show()));

    /// <summary>Takes out what lies in a mail, and the mail away.</summary>
    public void MailReceive(ulong mailID) => DoWork(Do_MailReceive(mailID));

    /// <returns>False when the lobby is busy, and the code has to be sent again.</returns>
    public bool PerformRedeem(string code) => DoWork(Do_PerformRedeem(code));

    private IEnumerator Do_MailReceive(ulong mailID)
    {
        var ask = Ask(() => QXClient.MailReceive(mailID));
        yield return ask;
        if (ask.isError)
        {
            Tell(KSGlobalString.MAIL_GOT_FAIL, KSGlobalString.CONFIRM);
            yield break;
        }
        var gifts = ask.data!.Attachment;
        RefreshUserInfo();
        UIWindowManager.FindWindow<UIMailWindow>("MAIL_WINDOW")?.Remove(mailID);
        // A chest shows its contents by itself.
        if (gifts.Count > 0 && !gifts.Exists(static gift => gift.CID.Category == AutoGen.ChestConfig.Category))
            Tell(KSGlobalString.MAIL_GOT_ATTACHMENT, KSGlobalString.MAIL_CONFIRM);
    }

    private static IEnumerator Do_PerformRedeem(string code)
    {
        var ask = Ask(() => QXClient.RedeemCode(code));
        yield return ask;
        var text = ask.error switch
        {
            ErrorCode.SUCCEED => KSGlobalString.REDEEM_DONE,
            ErrorCode.ERROR_SHORT_OF_RESOURCE => KSGlobalString.REDEEM_USED,
            _ => KSGlobalString.REDEEM_UNKNOWN,
        };
        Tell(text, KSGlobalString.CONFIRM);
        QXNotification.Refresh(ENotifyID.Mail);
    }

    private static void Tell(int text, int button) => UIMessage.Instance?.Show(QXLocalization.Get(text), QXLocalization.Get(button));
}
