using System.Collections;

namespace Quorvex.Game;

/// <summary>Asks on Escape whether to quit the program; Escape again means no.</summary>
public sealed class QuitQuestion : Component
{
    private TaskHandle? asking;

    protected override void OnFrame()
    {
        if (Keys.Back && asking is not { IsRunning: true } && UIMessage.Instance is { isShown: false } box)
            asking = StartTask(QuitApplication(box));
    }

    private static IEnumerator QuitApplication(UIMessage box)
    {
        var number = box.Show2(QXLocalization.Get(KSGlobalString.QUITAPP), QXLocalization.Get(KSGlobalString.CONFIRM), QXLocalization.Get(KSGlobalString.CANCEL));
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
