using System.Collections;
using AutoGen;

namespace Quorvex.Game;

/// <summary>Leagues and their windows.</summary>
public sealed partial class UILobby
{
    public void ShowLeagueCreateWindow() => DoWork(Open<UILeagueCreateWindow>("LEAGUE_CREATE_WINDOW", static window => window.ShowForCreate()));

    public void ShowLeagueEditWindow(LeagueView view) => DoWork(Open<UILeagueCreateWindow>("LEAGUE_CREATE_WINDOW", window => window.ShowForEdit(view)));

    /// <param name="names">The groups' names as they are.</param>
    /// <param name="changed">Gets the new ones.</param>
    public void ShowLeagueEditGroupNames(string[] names, Action<string[]> changed) =>
        DoWork(Open<UILeagueGroupsWindow>("LEAGUE_GROUPS_WINDOW", window => window.ShowForSubtitleEditing(names, changed)));

    public void ShowLeagueGroupRanking(LeagueView view) => DoWork(Open<UILeagueGroupsWindow>("LEAGUE_GROUPS_WINDOW", window => window.ShowForRanking(view)));

    /// <summary>Asks how a league is now, and lets the player choose a group of it.</summary>
    public void JoinLeague(int leagueID) => DoWork(Do_ShowLeagueJoinWindow(leagueID, canAbort: true));

    public void ShowLeagueRewardDetails(int leagueID) =>
        DoWork(Open<UILeagueRewardDetailWindow>("LEAGUE_REWARD_DETAIL_WINDOW", window => window.ShowForLeague(leagueID)));

    /// <summary>The result of the own league.</summary>
    public void ShowLeagueReward() => PostWork(Open<UILeagueRewardRedeemWindow>(
        "LEAGUE_REWARD_REDEEM_WINDOW", static window => window.Show(QXClient.LeagueRank, QXClient.LeaguePrize, QXClient.LeagueGroupPrize)));

    /// <param name="canAbort">Off for a host, who has to be in his own league.</param>
    internal static IEnumerator Do_ShowLeagueJoinWindow(int leagueID, bool canAbort)
    {
        var ask = Ask(() => QXClient.QueryLeague(leagueID));
        yield return ask;
        if (ask is { isError: false, data: [var league, ..] })
            yield return Open<UILeagueJoinWindow>("LEAGUE_JOIN_WINDOW", window => window.Show(league, canAbort));
        else
            Log.Write($"Failed on query league view. EC({ask.error})");
    }
}
