namespace Quorvex.Game;

/// <summary>Does something more when the player taps where a guide points.</summary>
public abstract class GuideEventHandler : DataAsset
{
    public abstract void HandleEvent();
}

/// <summary>Opens or closes a scheduled task.</summary>
public sealed class GuideTaskScheduleOverwrite : GuideEventHandler
{
    public string Key = "", Value = "";

    public override void HandleEvent() => Prefs.Set(GuideTaskSchedule.kPrefix + Key, Value);
}
