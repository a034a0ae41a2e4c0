using System.Collections;

namespace Quorvex.Game;

/// <summary>The wheel that tickets turn.</summary>
public sealed partial class UILobby
{
    /// <summary>What the turns have brought.</summary>
    public Signal<(List<KSFortuneWheelResult> results, EFortuneWheelType wheelType)> OnNetFortuneWheelResult { get; } = new();

    public void ShowWheel() => DoWork(Open<UIRecommendWheel>("WHEEL_WINDOW", static window => window.Assign()));

    public void ShowRecommendRewardDetail() =>
        DoWork(Open<UIRecommendRewardDetail>("RECOMMEND_WINDOW_REWARD_DETAIL", static window => window.Assign()));

    public bool FortuneWheelExec(EFortuneWheelType type) => DoWork(Do_FortuneWheelExec(type));

    private IEnumerator Do_FortuneWheelExec(EFortuneWheelType type)
    {
        var ask = Ask(() => QXClient.FortuneWheelExec(type));
        yield return ask;
        if (ask.error == ErrorCode.ERROR_FORTUNEWHEEL_COST)
            PopLocalizedHint(KSGlobalString.RECOMMEND_ERROR_FORTUNEWHEEL_COST);
        // A lost answer may have been the one with the prizes: then they are in the account, and nothing turns.
        else if (!ask.isError)
            OnNetFortuneWheelResult.Raise((ask.data ?? [], type));
    }
}
