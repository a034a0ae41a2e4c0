/*
 * Opens the league windows and runs the requests for founding, editing and joining a league and
 * for taking its prize. Public methods hand a coroutine to DoWork or PostWork; the Do_ coroutines
 * send through Ask, yield until it is done, and only then read the result. A founded league leads
 * straight on to the join window. Windows are looked up after the wait and may be gone by then,
 * hence the null checks.
 */
using AutoGen;

namespace Quorvex.Game;

/// <summary>Leagues: founding, changing and joining them, their prizes and their windows.</summary>
public sealed partial class UILobby
{
    /// <summary>
    /// Serves editing as well as founding. Codes without a text of their own get the general one.
    /// </summary>
    private static readonly Refusal OfFounding = new(
        ClientErrors.GetGuild,
        static error => error switch
        {
            ErrorCode.ERROR_SHORT_OF_RESOURCE => KSGlobalString.SHOP_BUY_FAIL_2,
            ErrorCode.ERROR_SERVICE_UNAVAILABLE => KSGlobalString.LEAGUE_TOO_MANY,
            _ => KSGlobalString.LEAGUE_NOT_FOUNDED,
        },
        Floats: true);

    /// <summary>
    /// Used both when a league is looked up for the join window and when the joining itself is
    /// refused.
    /// </summary>
    private static readonly Refusal OfJoining = new(
        ClientErrors.GetGuild,
        static error => error switch
        {
            ErrorCode.ERROR_SHORT_OF_RESOURCE => KSGlobalString.SHOP_BUY_FAIL_3,
            ErrorCode.ERROR_UNAUTHORIZED => KSGlobalString.LEAGUE_WRONG_PASSWORD,
            _ => KSGlobalString.LEAGUE_NOT_JOINED,
        },
        Floats: true);

    public void ShowLeagueCreateWindow() => DoWork(Open<UILeagueCreateWindow>(static window => window.ShowForCreate()));

    public void ShowLeagueEditWindow(LeagueView view) => DoWork(Open<UILeagueCreateWindow>(window => window.ShowForEdit(view)));

    /// <param name="names">The groups' names as they are.</param>
    /// <param name="changed">Gets the new ones.</param>
    public void ShowLeagueEditGroupNames(string[] names, Action<string[]> changed) =>
        DoWork(Open<UILeagueGroupsWindow>(window => window.ShowForSubtitleEditing(names, changed)));

    public void ShowLeagueGroupRanking(LeagueView view) => DoWork(Open<UILeagueGroupsWindow>(window => window.ShowForRanking(view)));

    /// <summary>Asks how a league is now, and lets the player choose a group of it.</summary>
    public void ShowLeagueJoinWindow(int leagueID) => DoWork(Do_ShowLeagueJoinWindow(leagueID, canAbort: true));

    public void ShowLeagueRewardDetails(int leagueID) => DoWork(Open<UILeagueRewardDetailWindow>(window => window.ShowForLeague(leagueID)));

    /// <summary>The result of the own league.</summary>
    public void ShowLeagueReward() => PostWork(Open<UILeagueRewardRedeemWindow>(
        static window => window.Show(QXClient.LeagueRank, QXClient.LeaguePrize, QXClient.LeagueGroupPrize)));

    public void JoinLeague(int leagueID, int group, string password) => DoWork(Do_JoinLeague(leagueID, group, password));

    public void TakeLeagueReward() => DoWork(Do_TakeLeagueReward());

    internal void FoundLeague(LeaguePlan plan) => DoWork(Do_FoundLeague(plan));

    /// <param name="before">The league as it is.</param>
    internal void EditLeague(LeaguePlan before, LeaguePlan plan) => DoWork(Do_EditLeague(before, plan));

    /// <param name="canAbort">Off for a host, who has to be in his own league.</param>
    private static IEnumerator Do_ShowLeagueJoinWindow(int leagueID, bool canAbort)
    {
        var ask = Ask(() => QXClient.QueryLeague(leagueID));
        yield return ask;
        // Takes the first league of the answer. An answer with an empty list goes the same way as
        // an error, and no window opens.
        if (ask is { isError: false, data: [var league, ..] })
            yield return Open<UILeagueJoinWindow>(window => window.Show(league, canAbort));
        else
            OfJoining.Tell(ask.error);
    }

    private static IEnumerator Do_FoundLeague(LeaguePlan plan)
    {
        var ask = Ask(() => QXClient.CreateLeague(
            plan.Title, plan.Description, plan.Groups, plan.PreparingSeconds, (uint)plan.Duration, (uint)plan.Scale, plan.Password));
        yield return ask;
        if (ask.IsRefused(OfFounding))
            yield break;
        // Read only after the answer, since KeepPrepare and the join window both need the ID of
        // the league just founded.
        var league = QXClient.Account?.LeagueID ?? 0;
        plan.KeepPrepare(league);
        UIWindowManager.FindWindow<UILeagueCreateWindow>()?.Close();
        // The host chooses his group, too.
        yield return Do_ShowLeagueJoinWindow(league, canAbort: false);
    }

    /// <summary>Sends only what has changed.</summary>
    private static IEnumerator Do_EditLeague(LeaguePlan before, LeaguePlan plan)
    {
        // Filled in by the calls of New below, so all of them have to come before the test of
        // flags. A field without its flag is sent as an empty string or zero.
        EditLeagueInfoFlag flags = 0;
        var description = New(EditLeagueInfoFlag.Flag_Desc, before.Description, plan.Description) ?? "";
        var groups = New(EditLeagueInfoFlag.Flag_GroupNames, before.Groups, plan.Groups) ?? "";
        var preparing = New(EditLeagueInfoFlag.Flag_PrepareTime, before.PreparingSeconds, plan.PreparingSeconds);
        var duration = New(EditLeagueInfoFlag.Flag_Duration, before.Duration, plan.Duration);
        var password = New(EditLeagueInfoFlag.Flag_Password, before.Password, plan.Password) ?? "";
        if (flags != 0)
        {
            var ask = Ask(() => QXClient.EditLeagueInfo(flags, description, groups, preparing, (uint)duration, password));
            yield return ask;
            // Also after a no: then the league is another one than the player has seen.
            UILeaguePage.Instance?.Refresh();
            if (ask.IsRefused(OfFounding))
                yield break;
            // Kept only once the edit was accepted; a refusal has left the coroutine before this.
            plan.KeepPrepare(QXClient.Account?.LeagueID ?? 0);
        }
        // Reached without any request when nothing differs, so confirming an unchanged plan just
        // closes the window.
        UIWindowManager.FindWindow<UILeagueCreateWindow>()?.Close();

        // Compares one field and, as a side effect, marks it in flags. Preparing seconds going
        // from 600 to 900 return 900 and set Flag_PrepareTime; 600 and 600 return 0 and set
        // nothing. For strings the default is null, which the callers turn into an empty string.
        T? New<T>(EditLeagueInfoFlag flag, T old, T now)
        {
            if (Equals(old, now))
                return default;
            flags |= flag;
            return now;
        }
    }

    private static IEnumerator Do_JoinLeague(int leagueID, int group, string password)
    {
        var ask = Ask(() => QXClient.JoinLeague(leagueID, (uint)group, password));
        yield return ask;
        var window = UIWindowManager.FindWindow<UILeagueJoinWindow>();
        if (ask.IsRefused(OfJoining))
        {
            // A host's join window opens with canAbort off. After a refusal he may leave it, so
            // that he is not held in a window whose request failed.
            window?.AllowAbort();
            yield break;
        }
        window?.Close();
        UILeaguePage.Instance?.Refresh();
    }

    private static IEnumerator Do_TakeLeagueReward()
    {
        // Taken before the request, so that Forget gets the league the account named then,
        // whatever the answer changes in the account.
        var league = QXClient.Account?.LeagueID ?? 0;
        // The left side is worked out first: whether there was a prize is settled before the
        // request goes out. If both prizes add up to zero, a failure is passed over without a
        // message.
        var (hasReward, ask) = (QXClient.LeaguePrize + QXClient.LeagueGroupPrize > 0, Ask(static () => QXClient.GetLeagueReward(true)));
        yield return ask;
        if (!ask.isError)
            LeaguePlan.Forget(league);
        else if (hasReward)
            UIMessage.Hint(KSGlobalString.LEAGUE_NO_PRIZE, ask.error);
        // Runs after success and failure alike, so the window does not stay open on an error.
        UIWindowManager.FindWindow<UILeagueRewardRedeemWindow>()?.Close();
        UILeaguePage.Instance?.Refresh();
    }
}
