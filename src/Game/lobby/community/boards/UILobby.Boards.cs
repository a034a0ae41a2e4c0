/*
 * Opens the leaderboard window through the lobby's DoWork and shows it.
 */
namespace Quorvex.Game;

/// <summary>Who stands where.</summary>
public sealed partial class UILobby
{
    public void ShowLeaderboard() => DoWork(Open<UILeaderboardWindow>(static window => window.Show()));
}
