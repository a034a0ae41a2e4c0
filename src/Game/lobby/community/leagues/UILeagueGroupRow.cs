namespace Quorvex.Game;

/// <summary>A group with its place in the league.</summary>
public sealed class UILeagueGroupRow : Component
{
    private static readonly string[] Medals = ["shapes/place.epic", "shapes/place.rare", "shapes/place.common"];

    [Slot] private Image m_Medal, GroupIconImage;
    [Slot] private Label GroupRankingText, GroupNameText, GroupPlayerCntText, GroupScoreText;

    internal void Show(LeagueTexts.Group group, int rank, bool isOwn)
    {
        Node.Get<Image>()?.Sprite = Assets.Art.Sprite(isOwn ? "panels/row-own" : "panels/row");
        m_Medal.Sprite = Assets.Art.Sprite(rank <= Medals.Length ? Medals[rank - 1] : "shapes/step");
        GroupRankingText.Text = $"{rank}";
        GroupIconImage.Sprite = LeagueTexts.Pennant(group.Index);
        GroupNameText.Text = QXLocalization.FixDynamic(group.Name);
        GroupPlayerCntText.Text = Text.Format(QXLocalization.Get(KSGlobalString.LEAGUE_PLAYERS), group.Players);
        GroupScoreText.Text = $"{group.Score:N0}";
    }
}
