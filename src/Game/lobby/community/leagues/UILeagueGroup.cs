namespace Quorvex.Game;

/// <summary>A group of a league on its board: colours, name and points.</summary>
public sealed class UILeagueGroup : Component
{
    [Slot] private Image m_Panel, m_Icon;
    [Slot] private Label m_NameText, m_ScoreText;

    /// <summary>The player belongs to it, or is about to.</summary>
    public bool IsOwn { set => m_Panel.Sprite = Assets.Art.Sprite(value ? "panels/offer.violet" : "panels/place"); }

    internal void Show(LeagueTexts.Group group)
    {
        m_Icon.Sprite = LeagueTexts.Pennant(group.Index);
        m_NameText.Text = QXLocalization.FixDynamic(group.Name);
        m_ScoreText.Text = Text.Of($"{group.Score:N0}");
    }
}
