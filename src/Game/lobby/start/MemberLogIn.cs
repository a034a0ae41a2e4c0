namespace Quorvex.Game;

/// <summary>Why the server does not let the player in, in words. Start-up and lobby ask the same question.</summary>
internal static class MemberLogIn
{
    /// <param name="code">The failed log-in's.</param>
    /// <param name="unknown">What the player reads of all other codes.</param>
    public static IEnumerator? Explain(ErrorCode code, string unknown) => code switch
    {
        ErrorCode.ERROR_SERVER_MAINTENANCE when Platform.IsDiskFull => Tell(KSGlobalString.DISK_FULL),
        ErrorCode.ERROR_SERVER_MAINTENANCE => Tell(KSGlobalString.SERVERMAINTAIN, QXClient.GetServerOnlineTimeString()),
        ErrorCode.ERROR_MEMBER_LOGIN_CLIENT_OUTDATED => AskForUpdate(),
        ErrorCode.ERROR_MEMBER_LOGIN_RCODE_FAIL => Tell(QXClient.TransferUntil > 0 ? KSGlobalString.ACCOUNT_MOVED : KSGlobalString.DUPLICATE_LOGIN),
        ErrorCode.ERROR_MEMBER_LOGIN_WAIT_FOR_STORE => Tell(KSGlobalString.WAITFORSTORE),
        _ => UIMessage.Fail(unknown),
    };

    private static IEnumerator AskForUpdate()
    {
        yield return Tell(KSGlobalString.OUTDATED);
        StorePage.Open();
    }

    private static IEnumerator? Tell(int text, string more = "") => UIMessage.Fail(QXLocalization.Get(text) + more, KSGlobalString.CONFIRM);
}
