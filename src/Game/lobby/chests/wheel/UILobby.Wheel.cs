namespace Quorvex.Game;

/// <summary>The wheel that tickets turn.</summary>
public sealed partial class UILobby
{
    /// <summary>What the turns have brought.</summary>
    public Signal<(List<KSFortuneWheelResult> results, EFortuneWheelType wheelType)> OnNetFortuneWheelResult { get; } = new();

    public void ShowWheel() => DoWork(Open<UIRecommendWheel>(static window => window.Assign()));

    public void ShowRecommendRewardDetail() => DoWork(Open<UIRecommendRewardDetail>(static window => window.Assign()));

    public bool FortuneWheelExec(EFortuneWheelType type) => DoWork(
        () => QXClient.FortuneWheelExec(type),
        new(ClientErrors.Recommend, static error => error == ErrorCode.ERROR_FORTUNEWHEEL_COST ? KSGlobalString.RECOMMEND_ERROR_FORTUNEWHEEL_COST : 0, Floats: true),
        results => OnNetFortuneWheelResult.Raise((results, type)));
}
