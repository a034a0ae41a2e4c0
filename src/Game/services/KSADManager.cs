namespace Quorvex.Game;

/// <summary>Offers videos that bring a reward, where the game has them switched on and a service for them.</summary>
public sealed class KSADManager : Component
{
    public static KSADManager? Instance { get; private set; }

    public static new bool IsActive => KSGameConfigDataCenter.GConfig.ADAvailable;

    /// <summary>None on computers, so far.</summary>
    public IRewardedVideos? Service { get; set; }

    public bool IsAdAvailable() => IsActive && Service is { IsReady: true };

    /// <summary>Shows a video over the silent game. One of the two actions always follows. False when there is nothing to show.</summary>
    public bool ShowAD(Action? completedAction, Action? skippedAction)
    {
        if (!IsAdAvailable())
        {
            skippedAction?.Invoke();
            return false;
        }
        var audio = KSAudioManager.Instance!;
        var before = (audio.IsBGMMute, audio.IsSEMute);
        audio.IsBGMMute = audio.IsSEMute = true;
        Service!.Show(isEarned =>
        {
            (audio.IsBGMMute, audio.IsSEMute) = before;
            (isEarned ? completedAction : skippedAction)?.Invoke();
        });
        return true;
    }

    protected override void OnCreate() => Instance = this;

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
    }
}
