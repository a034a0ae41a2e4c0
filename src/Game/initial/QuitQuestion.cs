namespace Quorvex.Game;

/// <summary>
/// Escape closes the message box or the top window, or leads back within the module. Where there is nothing to go back to it asks whether to quit;
/// Escape again means no. At the start boxes tell of what keeps the game from starting: there it asks over them.
/// </summary>
public sealed class QuitQuestion : Component
{
    private UIMessage.Question? question;

    protected override void OnFrame()
    {
        // In a window Escape does what the X does, also from a field.
        var isBack = Keys.Back || (Keys.BackFrom?.Node.GetAbove<UIGenericWindow>() is { } window && window == UIWindowManager.TopWindow);
        // Nobody passes over the first lesson of the town.
        if (!isBack || KSADManager.IsShowing || UILobby.Instance is { IsTraining: true } || UIMessage.Instance is not { } box)
            return;
        if (question is { IsOpen: true } || (box.isShown && QXModuleManager.current is not QXInitial))
            box.Dismiss();
        else if (UIWindowManager.TopWindow is { } top)
        {
            if (top.style != WindowStyles.Master && !top.GoBack())
                top.Close();
        }
        else if (QXModuleManager.current?.GoBack() != true)
            StartTask(QuitApplication(question = UIMessage.Ask(KSGlobalString.QUITAPP, KSGlobalString.QUIT_LEAVE, KSGlobalString.QUIT_STAY)));
    }

    /// <summary>The module can end below it.</summary>
    protected override void OnDestroyed()
    {
        if (question is { IsOpen: true })
            UIMessage.Instance?.Hide();
    }

    private static IEnumerator QuitApplication(UIMessage.Question question)
    {
        yield return question;
        if (question.IsYes)
            Engine.Quit();
    }
}
