using AutoGen;

namespace Quorvex.Game;

/// <summary>How far the player is with leagues. It decides what every league screen shows.</summary>
public enum LeaguePhase { Closed, None, Hosting, Waiting, Running, Finished }

/// <summary>Finds out which one it is.</summary>
public static class LeagueState
{
    /// <param name="account">The player's.</param>
    /// <param name="view">His league as the server told it last, where it did.</param>
    public static LeaguePhase Of(Account account, LeagueView? view) =>
        account.HighestTrophy < KSGameConfigDataCenter.GConfig.EnableLeague ? LeaguePhase.Closed
        : account.LeagueID >= 0 ? LeaguePhase.None
        : account.LeagueSubGroup < 0 ? LeaguePhase.Hosting
        : view is { HasFinished: true } ? LeaguePhase.Finished
        : view is { HasBegan: true } ? LeaguePhase.Running
        : LeaguePhase.Waiting;
}
