using System.Collections;
using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>The way back after a lost connection.</summary>
public sealed partial class UILobby
{
    private KSObjectCoroutine m_Reconnection = null!;

    /// <summary>What the last step of a log-in has brought.</summary>
    private ErrorCode lastError;

    /// <summary>Until the lobby is connected again; for good if it is left because of that.</summary>
    internal bool IsReconnecting { get; private set; }

    /// <summary>
    /// Ends when the lobby can go on; whoever loses the connection meanwhile waits for the same run. If a match is resumed or
    /// the game starts anew, it never ends.
    /// </summary>
    /// <param name="loss">By this the caller has learned of the loss.</param>
    public IEnumerator Reconnect(ErrorCode loss)
    {
        IsReconnecting = true;
        if (!m_Reconnection.IsRunning)
            m_Reconnection.StartCoroutineFull(Do_Reconnect(loss));
        while (m_Reconnection.IsRunning)
            yield return null;
    }

    private IEnumerator Do_Reconnect(ErrorCode loss)
    {
        lastError = loss;
        while (true)
        {
            if (lastError is ErrorCode.ERROR_ABVERSION_NOT_MATCHED or ErrorCode.ERROR_MATCH_ALREADY_REGISTERED)
                yield return GotoModule(QXModuleManager.Modules.INITIAL);
            yield return Connect(static () => ErrorBox(ClientErrors.Reconnect));
            if (lastError != ErrorCode.SUCCEED)
                continue;
            var step = QXClient.Login(m_Line.Unanswered);
            yield return step;
            if ((lastError = step.error) != ErrorCode.SUCCEED)
            {
                yield return ErrorBox(step.isLostConnection ? ClientErrors.Reconnect : ClientErrors.Login);
                continue;
            }
            step = QXClient.MatchResume(0, QXBattleData.Attribute.None);
            yield return step;
            lastError = step.error;
            if (step.isLostConnection || lastError is ErrorCode.ERROR_ABVERSION_NOT_MATCHED or ErrorCode.ERROR_MATCH_ALREADY_REGISTERED)
                continue;
            // The match that goes on will stop this task.
            while (lastError == ErrorCode.SUCCEED)
                yield return null;
            step = QXClient.GetPlayerUpdateInfo();
            yield return step;
            lastError = step.error;
            if (step.isLostConnection)
                continue;
            IsReconnecting = false;
            yield break;
        }
    }

    /// <summary>Connects and says who plays. The player has read what failed when it ends with an error.</summary>
    private IEnumerator Connect(Func<IEnumerator?> tellOfNoServer)
    {
        // Else a late answer would be taken for that of the next question.
        if (lastError == ErrorCode.TIMEOUT)
            yield return QXClient.Disconnect();
        var step = QXClient.Reconnect(QXModuleManager.Settings.LobbyAddress);
        yield return step;
        if ((lastError = step.error) != ErrorCode.SUCCEED)
        {
            yield return tellOfNoServer();
            yield break;
        }
        step = QXClient.MemberLogin();
        yield return step;
        lastError = step.error;
        if (step.isLostConnection)
            yield return tellOfNoServer();
        else if (lastError != ErrorCode.SUCCEED)
            yield return ExplainMemberLogIn(lastError);
    }

    /// <summary>Tells why, and leaves the lobby where another log-in has taken the player's place.</summary>
    private IEnumerator ExplainMemberLogIn(ErrorCode code)
    {
        // Only the answer that brings another account here has got lost: the server knows this device.
        var hasMoved = isMoving && code == ErrorCode.ERROR_MEMBER_LOGIN_RCODE_FAIL;
        if (hasMoved)
            KSDataCache.Clear([KSGlobalDefine.PLAYERPREFS_MEMBER_RCODE]);
        else
            yield return MemberLogIn.Explain(code, QXLocalization.Get(KSGlobalString.PLEASE_RELOGIN));
        if (code != ErrorCode.ERROR_MEMBER_LOGIN_RCODE_FAIL)
            yield break;
        yield return QXClient.Disconnect();
        yield return GotoModule(QXModuleManager.Modules.INITIAL);
    }
}
