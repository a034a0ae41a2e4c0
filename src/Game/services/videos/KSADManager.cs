using System.Globalization;

namespace Quorvex.Game;

/// <summary>Offers videos that bring a reward, where the game has them switched on. The game is silent while one is shown.</summary>
public sealed class KSADManager : Component
{
    private const double AccountCheck = 1;

    private Action? completedAction;
    private (bool Music, bool Effects)? muteBefore;

    [Only] public static KSADManager? Instance { get; private set; }

    public static new bool IsActive => KSGameConfigDataCenter.GConfig.ADAvailable;

    /// <summary>A video covers the game.</summary>
    public static bool IsShowing => Instance is { muteBefore: not null };

    public bool IsAdAvailable() => IsActive && Services.Videos is { IsReady: true };

    /// <summary>False when there is nothing to show. After a video that was closed early nothing follows.</summary>
    /// <param name="completedAction">Follows when the player has seen enough.</param>
    /// <param name="skippedAction">Follows at once when there is nothing to show.</param>
    public bool ShowAD(Action? completedAction, Action? skippedAction)
    {
        if (IsShowing)
            return false;
        if (!IsAdAvailable())
        {
            Log.Write("KSADManager: there is no video to show");
            skippedAction?.Invoke();
            return false;
        }
        this.completedAction = completedAction;
        Services.Videos!.Show();
        return true;
    }

    protected override void OnStart() => StartTask(Init());

    private IEnumerator Init()
    {
        while (QXClient.Account is null)
            yield return new Seconds(AccountCheck);
        if (Services.Videos is not { } service)
            yield break;
        service.Opened.Add(RewardedVideoAdOpenedEvent);
        service.Closed.Add(RewardedVideoAdClosedEvent);
        service.Rewarded.Add(RewardedVideoAdRewardedEvent);
        service.Initialize(QXClient.Account.ID.ID.ToString(CultureInfo.InvariantCulture));
    }

    private void RewardedVideoAdOpenedEvent()
    {
        if (KSAudioManager.Instance is not { } audio)
            return;
        // Of two openings without an end between, the first knows how it was.
        muteBefore ??= (audio.IsBGMMute, audio.IsSEMute);
        audio.IsBGMMute = audio.IsSEMute = true;
    }

    private void RewardedVideoAdClosedEvent()
    {
        if (muteBefore is { } before && KSAudioManager.Instance is { } audio)
            (audio.IsBGMMute, audio.IsSEMute) = before;
        muteBefore = null;
    }

    private void RewardedVideoAdRewardedEvent()
    {
        Log.Write("KSADManager: the video was watched");
        completedAction?.Invoke();
    }
}
