using Quorvex.Battle;

namespace Quorvex.Server;

// How the match ends: a client says so, the referee looks, and everybody is paid.
internal sealed partial class RunningMatch
{
    private (int TrophyDiff, KSDropResult Found)[] results = [];
    private bool isJudging, isOver;
    private int lastTurn;

    /// <summary>Everybody who is connected knows how it ended, and spectators have enough turns in hand to see it.</summary>
    public bool IsDone => isOver && match.Turns.Count >= lastTurn && seats.All(seat => seat.Session is null || seat.HasResult);

    /// <summary>Nobody can come in any more.</summary>
    public bool IsOver => isOver;

    /// <summary>By then the time of any match is up.</summary>
    private static int MostTurns => (4 * (int)(KSGameConfigDataCenter.GConfig.TotalTime + KSGameConfigDataCenter.GConfig.ExtraTime)) + 8;

    private void End(Seat seat)
    {
        seat.AwaitsResult = true;
        if (isOver) Tell(seat);
        else Judge();
    }

    private void Judge()
    {
        if (isJudging || isOver) return;
        isJudging = true;
        // The other thread must not see the turns that follow.
        var played = match with { Turns = [.. match.Turns] };
        host.InBackground(() => Referee.Replay(host.Content, played), sim => Decide(played, sim));
    }

    private void Decide(Battle.GameRecord played, BattleSim sim)
    {
        isJudging = false;
        if (sim.State == State.FINISH || played.Turns.Count >= MostTurns)
        {
            Finish(played, sim);
            foreach (var seat in seats)
                if (seat.AwaitsResult) Tell(seat);
            return;
        }
        // That client has gone astray. Its next start brings it back into the match.
        foreach (var seat in seats.Where(seat => seat.AwaitsResult))
        {
            seat.AwaitsResult = false;
            Down.NetMatchOverAck.Send(seat.Session!.Net, 0, true, new());
        }
    }

    private void Finish(Battle.GameRecord played, BattleSim sim)
    {
        lastTurn = match.Turns.Count + KSGlobalDefine.GAME_ALLOW_PENDING_MAX_TURNS;
        host.Records.Finish(record, played, sim);
        GuildMatches.Tell(host.World, record, guild => guild.End(record));
        results = [.. seats.Select(seat => seat.IsHuman ? Pay(seat, sim.Data.Goals) : default)];
        isOver = true;
    }

    private (int TrophyDiff, KSDropResult Found) Pay(Seat seat, int[] goals)
    {
        var (side, before) = (seat.Index & 1, seat.Player.Account.Trophy);
        var outcome = new MatchOutcome(Number, match.MatchType, match.Players.Players[seat.Index].Race, goals[side], goals[side ^ 1], record.TrophyDiff);
        var found = new MatchPay(host.World, seat.Player, Lookups.UnixNow).Pay(outcome);
        MatchDeeds.Count(host.World, seat.Player, match, seat.Index, outcome);
        return (seat.Player.Account.Trophy - before, found);
    }

    private void Tell(Seat seat)
    {
        (seat.AwaitsResult, seat.HasResult) = (false, true);
        var (diff, found) = results[seat.Index];
        Down.NetMatchOverAck.Send(seat.Session!.Net, diff, false, found);
    }
}
