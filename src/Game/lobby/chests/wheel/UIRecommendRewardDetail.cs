namespace Quorvex.Game;

/// <summary>What invited friends bring: tickets for coming, and more in each arena that they reach.</summary>
[Window("RECOMMEND_WINDOW_REWARD_DETAIL")]
public sealed class UIRecommendRewardDetail : UIAnimatedWindow
{
    private const int LastArena = 9;

    /// <summary>For the inviter, the invited, and each friend.</summary>
    [Slot] private Label[] BaseRewardTexts;
    [Slot] private Label[] RankingTexts, RankingRewardTexts;

    public void Assign()
    {
        Show();
        var arenas = KSArenaConfigDataCenter.Arenas.Where(static arena => arena.Arena is >= 1 and <= LastArena).ToList();
        if (arenas is not [var first, ..])
            return;
        BaseRewardTexts[0].Text = $"x{first.Recommender}";
        BaseRewardTexts[1].Text = $"x{first.Recommended}";
        BaseRewardTexts[2].Text = $"x{first.Friend}";
        for (var i = 0; i < Math.Min(arenas.Count, RankingTexts.Length); i++)
        {
            RankingTexts[i].Text = QXLocalization.Get(KSGlobalString.RECOMMEND_TEXT_1, arenas[i].Arena);
            RankingRewardTexts[i].Text = QXLocalization.Get(KSGlobalString.RECOMMEND_TEXT_2, arenas[i].Friend);
        }
    }
}
