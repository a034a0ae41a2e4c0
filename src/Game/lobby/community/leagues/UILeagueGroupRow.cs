namespace Quorvex.Game;

/// <summary>A group with its place in the league.</summary>
public sealed class UILeagueGroupRow : Component
{
    [Slot] private Image m_Medal, GroupIconImage;
    [Slot] private Label GroupRankingText, GroupNameText, GroupPlayerCntText, GroupScoreText;

    internal void Show(LeagueTexts.Group group, int rank, bool isOwn)
    {
        Node.Get<Image>()?.Sprite = Assets.Art.Sprite(isOwn ? "panels/row-own" : "panels/row");
        m_Medal.Sprite = UIRankRow.MedalOf(rank);
        GroupRankingText.Text = $"{rank}";
        GroupIconImage.Sprite = LeagueTexts.Pennant(group.Index);
        GroupNameText.Text = QXLocalization.FixDynamic(group.Name);
        GroupPlayerCntText.Text = QXLocalization.Get(KSGlobalString.LEAGUE_PLAYERS, group.Players);
        GroupScoreText.Text = Text.Of($"{group.Score:N0}");
    }
}
