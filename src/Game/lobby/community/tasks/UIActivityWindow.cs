namespace Quorvex.Game;

/// <summary>What the game asks of the player: tasks of the day, goals, first steps.</summary>
public sealed class UIActivityWindow : UITabWindow
{
    [Slot] private UIDaily _UIDaily;
    [Slot] private UIAchivement _UIAchievement;
    [Slot] private UINewbie _UINewbie;

    public override void OnAssignForeground()
    {
        base.OnAssignForeground();
        _UIDaily.Assign();
        _UIAchievement.Assign();
        _UINewbie.Assign();
    }

    public override void OnEnterBackground()
    {
        base.OnEnterBackground();
        _UIDaily.StopCountdown();
    }
}
