using AutoGen;

namespace Quorvex.Game;

/// <summary>Tasks and their rewards.</summary>
public sealed partial class UILobby
{
    public void ShowActivity() => DoWork(Open<UIActivityWindow>(static window => window.Show(0)));

    public void AchievementReward(int achievementID, EAchievementType achievementType) => DoWork(
        () => QXClient.AchievementReceiveReward(achievementID), new(ClientErrors.FinishAchievement, static _ => KSGlobalString.DAILY_GOT_FAIL_1), () =>
        {
            if (achievementType != EAchievementType.Once)
                UIMessage.Hint(KSGlobalString.DAILY_GOT_ITEM);
        });

    /// <summary>Ends a task that is done outside the game.</summary>
    public void FinishAchievement(int id) => DoWork(() => QXClient.FinishAchievement(id), ClientErrors.FinishAchievement);

    /// <summary>Asks for what has changed with the date.</summary>
    /// <param name="onFinished">Runs also after a failure.</param>
    public void GetPlayerUpdateInfo(Action? onFinished) => DoWork(Do_GetPlayerUpdateInfo(onFinished));

    private static IEnumerator Do_GetPlayerUpdateInfo(Action? onFinished)
    {
        yield return Request(QXClient.GetPlayerUpdateInfo, ClientErrors.GetPlayerUpdateInfo);
        onFinished?.Invoke();
    }
}
