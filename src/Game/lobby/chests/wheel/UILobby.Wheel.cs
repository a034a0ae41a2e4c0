using System.Collections;

namespace Quorvex.Game;

/// <summary>The wheel that tickets turn.</summary>
public sealed partial class UILobby
{
    /// <summary>What the turns have brought.</summary>
    public Signal<(List<KSFortuneWheelResult> results, EFortuneWheelType wheelType)> OnNetFortuneWheelResult { get; } = new();

    public void ShowWheel() => DoWork(Open<UIRecommendWheel>(static window => window.Assign()));

    public void ShowRecommendRewardDetail() =>
        DoWork(Open<UIRecommendRewardDetail>(static window => window.Assign()));

    public bool FortuneWheelExec(EFortuneWheelType type) => DoWork(Do_FortuneWheelExec(type));

    private IEnumerator Do_FortuneWheelExec(EFortuneWheelType type)
    {
        var ask = Ask(() => QXClient.FortuneWheelExec(type));
        yield return ask;
        if (!ask.IsRefused(ClientErrors.Recommend, ExplainWheel))
            OnNetFortuneWheelResult.Raise((ask.data ?? [], type));
    }

    private static bool ExplainWheel(ErrorCode error)
    {
        if (error == ErrorCode.ERROR_FORTUNEWHEEL_COST)
            UIMessage.Hint(KSGlobalString.RECOMMEND_ERROR_FORTUNEWHEEL_COST);
        return error == ErrorCode.ERROR_FORTUNEWHEEL_COST;
    }
}
