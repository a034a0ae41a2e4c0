using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>The log-in at the start, and what comes after it.</summary>
public sealed partial class QXInitial
{
    private const float WaitingTime = 3;

    /// <summary>Whatever fails is told, and all begins anew.</summary>
    private static IEnumerator Login(ErrorCode lastError)
    {
        while (true)
        {
            // Else a late answer would be taken for that of the next question.
            if (lastError == ErrorCode.TIMEOUT)
                yield return QXClient.Disconnect();
            var step = QXClient.Reconnect(QXModuleManager.Settings.LoginAddress);
            yield return step;
            if ((lastError = step.error) != ErrorCode.SUCCEED)
            {
                yield return ShowWaiting();
                continue;
            }
            yield return ChooseIdentity();
            if (Prefs.Get(KSGlobalDefine.PLAYERPREFS_MEMBER_RCODE).Length == 0)
            {
                step = QXClient.GetRCode();
                yield return step;
                if ((lastError = step.error) != ErrorCode.SUCCEED)
                {
                    yield return lastError == ErrorCode.ERROR_SERVER_MAINTENANCE
                        ? MemberLogIn.Explain(lastError, "") : UIMessage.Fail(ClientErrors.GetRCode);
                    continue;
                }
            }
            step = QXClient.MemberLogin();
            yield return step;
            if ((lastError = step.error) != ErrorCode.SUCCEED)
            {
                yield return MemberLogIn.Explain(lastError, KSGlobalString.SVError(ClientErrors.MemberLogin));
                // Another device has taken over: this one begins as a new player.
                if (lastError == ErrorCode.ERROR_MEMBER_LOGIN_RCODE_FAIL)
                    KSDataCache.Clear([KSGlobalDefine.PLAYERPREFS_MEMBER_RCODE]);
                continue;
            }
            step = QXClient.Reconnect(QXModuleManager.Settings.LobbyAddress);
            yield return step;
            if ((lastError = step.error) != ErrorCode.SUCCEED)
            {
                yield return ShowWaiting();
                continue;
            }
            step = QXClient.Login();
            yield return step;
            if ((lastError = step.error) != ErrorCode.SUCCEED)
            {
                yield return lastError == ErrorCode.ERROR_ACCOUNT_SUSPENDED
                    ? UIMessage.Fail(QXLocalization.Get(KSGlobalString.ACCOUNT_SUSPENDED), KSGlobalString.CONFIRM) : UIMessage.Fail(ClientErrors.Login);
                // With old content nobody gets in; the next start brings the new one.
                if (lastError == ErrorCode.ERROR_ABVERSION_NOT_MATCHED)
                    QXModuleManager.Instance?.Restart();
                continue;
            }
            if (QXClient.Account is null)
            {
                step = QXClient.GetPlayerInfo();
                yield return step;
                if ((lastError = step.error) != ErrorCode.SUCCEED)
                {
                    yield return UIMessage.Fail(ClientErrors.GetPlayerInfo);
                    continue;
                }
            }
            QXModuleManager.Instance?.PlayerID(Prefs.Get(KSGlobalDefine.PLAYERPREFS_ACCOUNT_ID));
            yield break;
        }
    }

    /// <summary>An unfinished match goes on; the server's answer opens it.</summary>
    private IEnumerator SelectModule()
    {
        yield return null;
        while (true)
        {
            var match = QXClient.MatchResume(0, QXBattleData.Attribute.ConnectionResume);
            yield return match;
            if (!match.isError)
                yield break;
            if (!match.isLostConnection)
                break;
            yield return UIMessage.Fail(ClientErrors.MatchResume);
            yield return Login(match.error);
        }
        InitTraining();
        QXModuleManager.Instance?.LoadModuleOrTraining(QXModuleManager.Modules.LOBBY, new UILobby.Welcome());
    }

    private static IEnumerator? ShowWaiting() => UIMessage.Note(KSGlobalString.WAITING, WaitingTime);
}
