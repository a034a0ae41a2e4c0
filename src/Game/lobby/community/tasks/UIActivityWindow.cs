namespace Quorvex.Game;

/// <summary>What the game asks of the player: tasks of the day, goals, first steps.</summary>
[Window("ACTIVITY_WINDOW")]
public sealed class UIActivityWindow : UITabWindow
{
    [Slot] private UIDaily _UIDaily;

    public override void OnAssignForeground()
    {
        base.OnAssignForeground();
        _UIDaily.Assign();
    }

    public override void OnEnterBackground()
    {
        base.OnEnterBackground();
        _UIDaily.StopCountdown();
    }
}
