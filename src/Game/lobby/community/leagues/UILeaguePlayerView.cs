using AutoGen;

namespace Quorvex.Game;

/// <summary>A player of a league, with the colours of his group.</summary>
public sealed class UILeaguePlayerView : UIRankRow
{
    [Slot] private Image m_GroupIcon;

    private int account;

    public void Assign(LeaguePlayerView view)
    {
        account = view.PlayerID;
        Show(view.PlayerID, view.Rank, view.PlayerName, view.Score);
        ShowNote(view.GuildName, view.GuildIconBg, view.GuildIcon);
        m_GroupIcon.Sprite = LeagueTexts.Pennant(view.Group);
    }

    protected override void OnClicked() => UILobby.Instance?.ShowUserInfoWindow(account);
}
