using System.Collections;

namespace Quorvex.Game;

/// <summary>Opens a window and goes on when it is closed.</summary>
public sealed class TrainingWindow : TrainingModule
{
    [Slot] private string windowName = "";

    public override IEnumerator Run()
    {
        IsPaused = true;
        try
        {
            var load = UIWindowManager.LoadWindowAsync<UIGenericWindow>(windowName);
            yield return load;
            load.target?.Show();
            while (load.target.Live() is { isDisplayed: true })
                yield return null;
        }
        finally
        {
            IsPaused = false;
        }
    }
}
