using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>A player's row: name, guild, crowns, and whether he won.</summary>
public sealed class UIBattleResultPlayer : Component
{
    [Slot] private Animator m_Animator;
    [Slot] private Label m_NameText;
    [Slot(Optional = true)] private Label? m_GuildText;
    [Slot(Optional = true)] private UIGuildMark? m_GuildIcon;
    [Slot] private BattlePortrait m_Portrait;

    /// <summary>The crest of the race that he played.</summary>
    [Slot] private Image m_RaceImage;

    /// <summary>One for each crown.</summary>
    [Slot] private Image[] m_Scores = [];

    public void ResetContent(QXBattleData.Player player, int goal, bool isWin, bool hasLost)
    {
        m_Animator.Set("Win", isWin);
        m_Animator.Set("Score", goal);
        m_NameText.Text = QXLocalization.FixDynamic(player.Name);
        m_GuildText?.Text = QXLocalization.FixDynamic(player.GuildName);
        m_GuildIcon?.Assign(player.GuildIconBackground, player.GuildIcon);
        m_Portrait.Show(player);
        m_RaceImage.Sprite = CardFace.CrestOf(player.Race);
        foreach (var face in m_Portrait.Node.GetAllBelow<Image>(inactive: true))
            face.Material = hasLost ? CardFace.Faded : null;
        for (var i = 0; i < m_Scores.Length; i++)
            m_Scores[i].Enabled = i < goal;
    }

    /// <summary>Starts the row's own show.</summary>
    public void Perform() => m_Animator.Set("Play", true);
}
