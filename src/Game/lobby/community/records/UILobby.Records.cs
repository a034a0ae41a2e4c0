namespace Quorvex.Game;

/// <summary>Battles of the past.</summary>
public sealed partial class UILobby
{
    public void ShowReview() => DoWork(Open<UIReviewWindow>("REVIEW_WINDOW", static window => window.Show(GameRecordListType.User)));
}
