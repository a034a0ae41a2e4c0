using System.Collections;
using AutoGen;

namespace Quorvex.Game;

/// <summary>Tasks and their rewards.</summary>
public sealed partial class UILobby
{
    private const ENotifyID TaskBadges = ENotifyID.Daily | ENotifyID.Achievement | ENotifyID.Newbie;

    /// <summary>A reward was collected.</summary>
    public Signal<(int achievementID, EAchievementType achievementType)> OnNetAchievementReward { get; } = new();

    public void ShowActivity() => DoWork(Open<UIActivityWindow>("ACTIVITY_WINDOW", static window => window.Show(0)));

    public void AchievementReward(int achievementID, EAchievementType achievementType) => DoWork(Do_AchievementReward(achievementID, achievementType));

    /// <summary>Ends a task that is done outside the game.</summary>
    public void FinishAchievement(int id) => DoWork(Do_FinishAchievement(id));

    /// <summary>Asks for what has changed with the date.</summary>
    /// <param name="onFinished">Runs also after a failure.</param>
    public void GetPlayerUpdateInfo(Action? onFinished) => DoWork(Do_GetPlayerUpdateInfo(onFinished));

    private IEnumerator Do_AchievementReward(int achievementID, EAchievementType achievementType)
    {
        var ask = Ask(() => QXClient.AchievementReceiveReward(achievementID));
        yield return ask;
        if (ask.isError)
        {
            UIMessage.Instance?.Show(QXLocalization.Get(KSGlobalString.DAILY_GOT_FAIL_1), QXLocalization.Get(KSGlobalString.CONFIRM));
            yield break;
        }
        RefreshUserInfo();
        OnNetAchievementReward.Raise((achievementID, achievementType));
        QXNotification.Refresh(TaskBadges);
    }

    private IEnumerator Do_FinishAchievement(int id)
    {
        var ask = Ask(() => QXClient.FinishAchievement(id));
        yield return ask;
        if (ask.isError)
        {
            ShowError(ClientErrors.FinishAchievement);
            yield break;
        }
        OnNetAchievementReward.Raise((0, EAchievementType.Once));
        QXNotification.Refresh(ENotifyID.Achievement);
    }

    private static IEnumerator Do_GetPlayerUpdateInfo(Action? onFinished)
    {
        var ask = Ask(QXClient.GetPlayerUpdateInfo);
        yield return ask;
        if (ask.isError)
            ShowError(ClientErrors.GetPlayerUpdateInfo);
        onFinished?.Invoke();
    }
}
