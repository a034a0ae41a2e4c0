namespace Quorvex.Game;

/// <summary>Opens a window and goes on when it is closed.</summary>
public sealed class TrainingWindow : TrainingModule
{
    [Slot] private string windowName = "";

    public override IEnumerator Run()
    {
        using var pause = PauseBattle();
        var load = UIWindowManager.LoadWindowAsync<UIGenericWindow>(windowName);
        yield return load;
        load.target?.Show();
        // It leaves free what it talks about.
        yield return WaitFor(() => load.target.Live() is not { isDisplayed: true }, double.PositiveInfinity);
    }
}
