using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Name, guild and trophies of a player, in the HUD and before the battle.</summary>
public sealed class UIBattleOpeningPlayer : Component
{
    [Slot(Optional = true)] private Label? m_NameText, m_GuildText;
    [Slot(Optional = true)] private UIGuildMark? m_GuildIcon;
    [Slot(Optional = true)] private Label? m_TrophyText;

    /// <summary>The crest of the race.</summary>
    [Slot(Optional = true)] private Image? m_RaceImage;
    [Slot(Optional = true)] private BattlePortrait? m_Portrait;

    public void ResetContent(QXBattleData.Player player)
    {
        m_NameText?.Text = QXLocalization.FixDynamic(player.Name);
        m_GuildText?.Text = player.GuildName.Length > 0 ? QXLocalization.FixDynamic(player.GuildName) : QXLocalization.Get(KSGlobalString.PLAYER_NO_GUILD);
        m_GuildIcon?.Assign(player.GuildIconBackground, player.GuildIcon);
        m_TrophyText?.Text = Text.Of($"{player.Trophy:N0}");
        m_Portrait?.Show(player);
        m_RaceImage?.Sprite = CardFace.CrestOf(player.Race);
    }
}
