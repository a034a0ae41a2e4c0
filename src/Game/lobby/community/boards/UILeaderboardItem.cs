/*
 * Fills one row of a board from a leaderboard entry and, on a click, opens the guild's activity or
 * the player's info. Assign stores the entry before anything else, because IsGuild reads it there
 * and again in OnClicked.
 */
namespace Quorvex.Game;

/// <summary>A player or a guild on a board.</summary>
public sealed class UILeaderboardItem : UIRankRow
{
    [Slot] private Image m_LiftIcon;
    [Slot] private Node m_SeasonIcon;

    private SLeaderboardInfo? info;

    /// <summary>
    /// An entry with account number 0 stands for a guild.
    /// </summary>
    private bool IsGuild => info is { accID: 0 };

    /// <param name="isPast">The places are final: nobody rises or falls.</param>
    public void Assign(SLeaderboardInfo row, int rank, bool isPast)
    {
        info = row;
        if (IsGuild)
        {
            // ShowMark must follow Show, which turns the portrait on and picks the panel by
            // account.
            Show(0, rank, row.guildName, row.trophy);
            ShowMark(row.guildID, row.guildIconBack, row.guildIcon);
            ShowNote(QXLocalization.Get(KSGlobalString.BOARD_MEMBERS, row.guildMemCount, row.guildMemMax), "", "");
            m_SeasonIcon.Active = false;
        }
        else
        {
            Show(row.accID, rank, row.name, row.trophy);
            ShowNote(row.guildName, row.guildIconBack, row.guildIcon);
            KSArenaPrefabManager.FitSeason(row.trophy, m_SeasonIcon);
        }
        // A diffRank of 3 shows the up arrow, -3 the down arrow, 0 none.
        m_LiftIcon.Node.Active = !isPast && row.diffRank != 0;
        m_LiftIcon.Sprite = Assets.Art.Sprite(row.diffRank > 0 ? "icons/up" : "icons/down");
    }

    protected override void OnClicked()
    {
        if (IsGuild) UILobby.Instance?.ShowGuildActivityWindow(info!.guildID);
        else UILobby.Instance?.ShowUserInfoWindow(info!.accID);
    }
}
