using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>The way back after a lost connection.</summary>
internal sealed partial class LobbyWork
{
    private const double Pause = 3, LongPause = 60;

    /// <summary>What the last step of a log-in has brought.</summary>
    public ErrorCode LastError { get; set; }

    /// <summary>Until the lobby is connected again; for good if it is left because of that.</summary>
    public bool IsReconnecting { get; private set; }

    /// <summary>
    /// Ends when the lobby can go on; whoever loses the connection meanwhile waits for the same run. If a match is resumed or
    /// the game starts anew, it never ends.
    /// </summary>
    /// <param name="loss">By this the caller has learned of the loss.</param>
    public IEnumerator Reconnect(ErrorCode loss)
    {
        IsReconnecting = true;
        if (!reconnection.IsRunning)
            reconnection.StartCoroutineFull(Do_Reconnect(loss));
        while (reconnection.IsRunning)
            yield return null;
    }

    /// <summary>Mends a lost connection also while the player asks for nothing, or his friends would believe that he has gone.</summary>
    public IEnumerator StayConnected()
    {
        while (true)
        {
            while (!IsLost)
                yield return new Seconds(Pause);
            yield return Reconnect(ErrorCode.DISCONNECTED);
            // Somebody may have invited him meanwhile.
            UILobby.Ask(QXClient.MatchInviteNotify);
            // Two games with one player must not throw each other out all the time.
            yield return new Seconds(LongPause);
        }
    }

    /// <summary>The lobby has no connection, and nothing else would mend it.</summary>
    private bool IsLost => !(IsRunning || IsReconnecting || CNetworkManager.isConnected || QXClient.UserKicked) &&
        Line.IsEmpty && QXClient.CurrentServer == ConnectionStatus.LOBBY;

    private IEnumerator Do_Reconnect(ErrorCode loss)
    {
        LastError = loss;
        for (var tries = 0; ; tries++)
        {
            // Another device has taken over, and the player is being told: the lobby ends with that.
            while (QXClient.UserKicked)
                yield return null;
            if (LastError is ErrorCode.ERROR_ABVERSION_NOT_MATCHED or ErrorCode.ERROR_MATCH_ALREADY_REGISTERED)
                yield return lobby.GotoModule(QXModuleManager.Modules.INITIAL);
            yield return Connect(() => TellOfNoServer(tries));
            if (LastError != ErrorCode.SUCCEED)
                continue;
            var step = QXClient.Login(Line.Unanswered);
            yield return step;
            if ((LastError = step.error) != ErrorCode.SUCCEED)
            {
                yield return step.isLostConnection ? TellOfNoServer(tries) : UIMessage.Fail(ClientErrors.Login);
                continue;
            }
            step = QXClient.MatchResume(0, QXBattleData.Attribute.None);
            yield return step;
            LastError = step.error;
            if (step.isLostConnection || LastError is ErrorCode.ERROR_ABVERSION_NOT_MATCHED or ErrorCode.ERROR_MATCH_ALREADY_REGISTERED)
                continue;
            // The match that goes on will stop this task.
            while (LastError == ErrorCode.SUCCEED)
                yield return null;
            step = QXClient.GetPlayerUpdateInfo();
            yield return step;
            LastError = step.error;
            if (step.isLostConnection)
                continue;
            IsReconnecting = false;
            yield break;
        }
    }

    /// <summary>Connects and says who plays. The player has read what failed when it ends with an error.</summary>
    public IEnumerator Connect(Func<IEnumerator?> tellOfNoServer)
    {
        // Else a late answer would be taken for that of the next question.
        if (LastError == ErrorCode.TIMEOUT)
            yield return QXClient.Disconnect();
        var step = QXClient.Reconnect(QXModuleManager.Settings.LobbyAddress);
        yield return step;
        if ((LastError = step.error) != ErrorCode.SUCCEED)
        {
            yield return tellOfNoServer();
            yield break;
        }
        step = QXClient.MemberLogin();
        yield return step;
        LastError = step.error;
        if (step.isLostConnection)
            yield return tellOfNoServer();
        else if (LastError != ErrorCode.SUCCEED)
            yield return ExplainMemberLogIn(LastError);
    }

    /// <summary>Mostly it is back in a moment. And who waits for nothing need not know.</summary>
    private IEnumerator? TellOfNoServer(int tries) => tries > 0 && (IsRunning || !Line.IsEmpty) ? UIMessage.Fail(ClientErrors.Reconnect) : Rest();

    private static IEnumerator Rest()
    {
        yield return new Seconds(Pause);
    }

    /// <summary>Tells why, and leaves the lobby where another log-in has taken the player's place.</summary>
    private IEnumerator ExplainMemberLogIn(ErrorCode code)
    {
        // Only the answer that brings another account here has got lost: the server knows this device.
        if (!lobby.IsMoving || code != ErrorCode.ERROR_MEMBER_LOGIN_RCODE_FAIL)
            yield return MemberLogIn.Explain(code, QXLocalization.Get(KSGlobalString.PLEASE_RELOGIN));
        if (code != ErrorCode.ERROR_MEMBER_LOGIN_RCODE_FAIL)
            yield break;
        KSDataCache.Clear([KSGlobalDefine.PLAYERPREFS_MEMBER_RCODE]);
        yield return QXClient.Disconnect();
        yield return lobby.GotoModule(QXModuleManager.Modules.INITIAL);
    }
}
