using System.Collections;
using AutoGen;

namespace Quorvex.Game;

/// <summary>Tasks and their rewards.</summary>
public sealed partial class UILobby
{
    public void ShowActivity() => DoWork(Open<UIActivityWindow>(static window => window.Show(0)));

    public void AchievementReward(int achievementID, EAchievementType achievementType) => DoWork(Do_AchievementReward(achievementID, achievementType));

    /// <summary>Ends a task that is done outside the game.</summary>
    public void FinishAchievement(int id) => DoWork(Do_FinishAchievement(id));

    /// <summary>Asks for what has changed with the date.</summary>
    /// <param name="onFinished">Runs also after a failure.</param>
    public void GetPlayerUpdateInfo(Action? onFinished) => DoWork(Do_GetPlayerUpdateInfo(onFinished));

    private static IEnumerator Do_AchievementReward(int achievementID, EAchievementType achievementType)
    {
        var ask = Ask(() => QXClient.AchievementReceiveReward(achievementID));
        yield return ask;
        if (!ask.IsRefused(static _ => UIMessage.Tell(KSGlobalString.DAILY_GOT_FAIL_1)) && achievementType != EAchievementType.Once)
            UIMessage.Hint(KSGlobalString.DAILY_GOT_ITEM);
    }

    private static IEnumerator Do_FinishAchievement(int id)
    {
        var ask = Ask(() => QXClient.FinishAchievement(id));
        yield return ask;
        ask.IsRefused(ClientErrors.FinishAchievement);
    }

    private static IEnumerator Do_GetPlayerUpdateInfo(Action? onFinished)
    {
        var ask = Ask(QXClient.GetPlayerUpdateInfo);
        yield return ask;
        ask.IsRefused(ClientErrors.GetPlayerUpdateInfo);
        onFinished?.Invoke();
    }
}
