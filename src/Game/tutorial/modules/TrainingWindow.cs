using System.Collections;

namespace Quorvex.Game;

/// <summary>Opens a window and goes on when it is closed.</summary>
public sealed class TrainingWindow : TrainingModule
{
    [Slot] private string windowName = "";

    public override IEnumerator Run()
    {
        IsPaused = true;
        var runner = TrainingBehaviour.Instance;
        try
        {
            var load = UIWindowManager.LoadWindowAsync<UIGenericWindow>(windowName);
            yield return load;
            load.target?.Show();
            runner?.BlockRaycast = false; // it leaves free what it talks about
            while (load.target.Live() is { isDisplayed: true })
                yield return null;
        }
        finally
        {
            runner?.BlockRaycast = true;
            IsPaused = false;
        }
    }
}
