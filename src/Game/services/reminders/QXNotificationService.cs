namespace Quorvex.Game;

/// <summary>Has the player reminded while the window is not in front. It is off until the log-in has brought his records.</summary>
public sealed class QXNotificationService : Component
{
    public QXNotificationService() => Enabled = false;

    /// <summary>Reminders that are left would tell the next player of this one's chests.</summary>
    protected override void OnCreate() => KSDataCache.Cleared.Add(KSNotification.Clear);

    protected override void OnDestroyed() => KSDataCache.Cleared.Remove(KSNotification.Clear);

    protected override void OnActivated() => KSNotification.Clear();

    protected override void OnAppFocus(bool hasFocus)
    {
        if (hasFocus) KSNotification.Clear();
        else KSNotification.Register();
    }

    /// <summary>At the end of the program it is still enabled; only then a service that outlives us has something to do.</summary>
    protected override void OnDeactivated()
    {
        if (!Enabled)
            return;
        KSNotification.Register();
        Enabled = false;
    }
}
