using AutoGen;

namespace Quorvex.Game;

/// <summary>A row that shows what a player does at the moment.</summary>
public interface IPlayerRow
{
    int PlayerID { get; }
}

/// <summary>What a player does, as lists show it.</summary>
public enum PlayerState { Online, Offline, Matching, Unknown }

/// <summary>Asks every few seconds about the players whose rows are in view.</summary>
internal static class StatusPoll
{
    private const double FirstWait = 1, Pause = 5;

    /// <summary>Runs until it is stopped.</summary>
    /// <param name="list">Its rows tell whom they show.</param>
    /// <param name="ask">The request, such as <see cref="QXClient.GetAccountStatus"/>.</param>
    /// <param name="show">Gets the row and the answer for its player.</param>
    public static IEnumerator Run<TRow, TStatus>(
        UIRowList list, Func<List<int>, NetAsyncOperation<Dictionary<int, TStatus>>> ask, Action<TRow, TStatus> show) where TRow : Component, IPlayerRow
    {
        return Run(Rows, static row => row.PlayerID, ask, show);

        IEnumerable<TRow> Rows() => list.Visible.Select(holder => holder.Root.Get<TRow>()).OfType<TRow>();
    }

    /// <summary>The same for a single player.</summary>
    public static IEnumerator Run(int player, Action<KSAccountInfo> show) =>
        Run<int, KSAccountInfo>(() => [player], static one => one, QXClient.GetAccountStatus, (_, info) => show(info));

    private static IEnumerator Run<TRow, TStatus>(
        Func<IEnumerable<TRow>> rows, Func<TRow, int> playerOf, Func<List<int>, NetAsyncOperation<Dictionary<int, TStatus>>> ask, Action<TRow, TStatus> show)
    {
        for (var pause = FirstWait; ; pause = Pause)
        {
            yield return new Seconds(pause);
            var players = rows().Select(playerOf).ToList();
            if (players.Count == 0 || QXClient.CurrentServer != ConnectionStatus.LOBBY)
                continue;
            var answer = ask(players);
            yield return answer;
            if (answer.isError || answer.data is not { } states)
                continue;
            foreach (var row in rows())
                if (states.TryGetValue(playerOf(row), out var state))
                    show(row, state);
        }
    }

    /// <summary>A player who is busy without a match is just online.</summary>
    public static PlayerState StateOf(KSAccountInfo info) => info switch
    {
        { Status: EAccountStatus.Busy, UnfinishedGame: not 0 } => PlayerState.Matching,
        { Status: EAccountStatus.Busy or EAccountStatus.Online } => PlayerState.Online,
        { Status: EAccountStatus.Offline } => PlayerState.Offline,
        _ => PlayerState.Unknown,
    };
}
