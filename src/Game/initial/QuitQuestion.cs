using System.Collections;

namespace Quorvex.Game;

/// <summary>
/// Escape closes the message box or the top window, or leads back within the module. Where there is nothing to go back to it asks whether to quit;
/// Escape again means no. At the start boxes tell of what keeps the game from starting: there it asks over them.
/// </summary>
public sealed class QuitQuestion : Component
{
    private TaskHandle? asking;

    protected override void OnFrame()
    {
        // In a window Escape does what the X does, also from a field.
        var isBack = Keys.Back || (Keys.BackFrom?.Node.GetAbove<UIGenericWindow>() is { } window && window == UIWindowManager.TopWindow);
        if (!isBack || KSADManager.IsShowing || asking is { IsRunning: true } || UIMessage.Instance is not { } box)
            return;
        if (box.isShown && QXModuleManager.current is not QXInitial)
            box.Dismiss();
        else if (UIWindowManager.TopWindow is { } top)
        {
            if (top.style != WindowStyles.Master && !top.GoBack())
                top.Close();
        }
        else if (QXModuleManager.current?.GoBack() != true)
            asking = StartTask(QuitApplication(box));
    }

    private static IEnumerator QuitApplication(UIMessage box)
    {
        var number = box.Show2(
            QXLocalization.Get(KSGlobalString.QUITAPP), QXLocalization.Get(KSGlobalString.QUIT_LEAVE), QXLocalization.Get(KSGlobalString.QUIT_STAY));
        try
        {
            do
                yield return null;
            while (box.isShown && !Keys.Back);
        }
        finally
        {
            box.Hide(number); // also when the module ends below it
        }
        if (box.GetButtonClicked() == UIMessage.ButtonClicked.BUTTON_1)
            Engine.Quit();
    }
}
