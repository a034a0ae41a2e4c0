namespace Quorvex.Game;

// The ways out of a battle.
public sealed partial class QXBattle
{
    private TaskHandle? m_QuitState;

    public void NotifyQuit() => NotifyQuit(null);

    /// <summary>
    /// Leaves a battle that is only looked at, or that was started alone; any other one asks first, and waits for the answer.
    /// </summary>
    /// <param name="quitAction">Comes before the battle goes, if it does.</param>
    public void NotifyQuit(Action? quitAction)
    {
        if (Data.IsOnlooking || UIMessage.Instance is null)
        {
            quitAction?.Invoke();
            Quit();
        }
        else if (m_QuitState is not { IsRunning: true }) m_QuitState = StartTask(OnQuit(quitAction));
    }

    /// <summary>The result has been seen.</summary>
    public void LeaveResult()
    {
        if (IsOnline) QXClient.Disconnect();
        if (Data.IsMatch) KSAppsFlyer.Log("Finish Game");
        LeaveTo(QXModuleManager.Modules.LOBBY);
    }

    /// <summary>After a match at the server, start-up finds out whether it still goes on.</summary>
    public void Quit() => LeaveTo(IsOnline ? QXModuleManager.Modules.INITIAL : QXModuleManager.Modules.LOBBY);

    private void HandleBackKey()
    {
        if (!Keys.Back || KSADManager.IsShowing || UIMessage.Instance is { isShown: true } || m_QuitState is { IsRunning: true }) return;
        if (m_GUIResult is { IsActive: true } result)
        {
            result.Leave();
            return;
        }
        if (Hud?.m_Emotes is { isOptionShown: true } picker) picker.isOptionShown = false;
        else if (Data.IsMatch) UIMessage.Hint(KSGlobalString.MATCH_CANNOT_LEAVE);
        else NotifyQuit();
    }

    private IEnumerator OnQuit(Action? quitAction)
    {
        isAsking = true;
        UpdatePause();
        var (text, yes) = QuitTexts(isSkipped: quitAction is not null);
        var question = UIMessage.Ask(text, yes, KSGlobalString.QUIT_STAY);
        while (question.IsOpen)
        {
            yield return null;
            if (Keys.Back) UIMessage.Instance?.Dismiss();
        }
        isAsking = false;
        UpdatePause();
        if (!question.IsYes) yield break;
        quitAction?.Invoke();
        Quit();
    }

    private void LeaveTo(QXModuleManager.Modules next)
    {
        StopTasks();
        isPlaying = false;
        Quorvex.Clock.Scale = World.Pace = 1;
        Left.Raise();
        // A player whom the server has logged out is told so, and then starts anew.
        if (QXClient.UserKicked) return;
        if (next == QXModuleManager.Modules.LOBBY) QXModuleManager.Instance?.LoadModuleOrTraining(next);
        else QXModuleManager.Instance?.LoadModule(next);
    }
}
