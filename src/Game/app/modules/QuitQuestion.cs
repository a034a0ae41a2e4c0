using System.Collections;

namespace Quorvex.Game;

/// <summary>
/// Escape closes the message box or the top window, or leads back within the module. Where there is nothing to go back to it asks whether to quit;
/// Escape again means no.
/// </summary>
public sealed class QuitQuestion : Component
{
    private TaskHandle? asking;

    protected override void OnFrame()
    {
        if (!Keys.Back || KSADManager.IsShowing || asking is { IsRunning: true } || UIMessage.Instance is not { } box)
            return;
        if (box.isShown)
            box.Dismiss();
        else if (UIWindowManager.TopWindow is { } window)
        {
            if (window.style != WindowStyles.Master)
                window.Close();
        }
        else if (QXModuleManager.current?.GoBack() != true)
            asking = StartTask(QuitApplication(box));
    }

    private static IEnumerator QuitApplication(UIMessage box)
    {
        var number = box.Show2(
            QXLocalization.Get(KSGlobalString.QUITAPP), QXLocalization.Get(KSGlobalString.QUIT_LEAVE), QXLocalization.Get(KSGlobalString.QUIT_STAY));
        do
        {
            yield return null;
            if (Keys.Back)
            {
                box.Hide(number);
                yield break;
            }
        }
        while (box.isShown);
        if (box.GetButtonClicked() == UIMessage.ButtonClicked.BUTTON_1)
            Engine.Quit();
    }
}
