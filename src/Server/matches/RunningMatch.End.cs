using Quorvex.Battle;

namespace Quorvex.Server;

// How the match ends: a client says so, the referee looks, and everybody is paid.
internal sealed partial class RunningMatch
{
    /// <summary>Two such matches, and the player meets strong opponents only.</summary>
    private const int Suspicion = 50;

    private (int TrophyDiff, KSDropResult Found)[] results = [];
    private bool isJudging, isOver;
    private int lastTurn;

    /// <summary>Everybody who is connected knows how it ended, and spectators have enough turns in hand to see it.</summary>
    public bool IsDone => isOver && match.Turns.Count >= lastTurn && seats.All(seat => seat.Session is null || seat.HasResult);

    /// <summary>Nobody can come in any more.</summary>
    public bool IsOver => isOver;

    /// <summary>By then the time of any match is up.</summary>
    private static int MostTurns => (4 * (int)(KSGameConfigDataCenter.GConfig.TotalTime + KSGameConfigDataCenter.GConfig.ExtraTime)) + 8;

    /// <summary>Nobody can tell how it went, so nobody wins or loses anything, and all are free for the next match.</summary>
    public void Abandon()
    {
        Log.Warning($"match {Number} ends without a result");
        if (!isOver) host.Records.Abandon(record);
        (isOver, lastTurn) = (true, 0);
        foreach (var session in seats.Select(seat => seat.Session).Concat(watchers).OfType<Session>().ToArray())
            session.Close();
        foreach (var seat in seats)
            seat.Sit(null);
    }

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
        host.InBackground(() => new Referee(host.Content, played), referee => Decide(played, referee), Abandon);
    }

    private void Decide(Battle.GameRecord played, Referee referee)
    {
        isJudging = false;
        if (referee.Sim.State == State.FINISH || played.Turns.Count >= MostTurns)
        {
            Finish(played, referee);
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

    private void Finish(Battle.GameRecord played, Referee referee)
    {
        lastTurn = match.Turns.Count + KSGlobalDefine.GAME_ALLOW_PENDING_MAX_TURNS;
        host.Records.Finish(record, played, referee.Sim);
        GuildMatches.Tell(host.World, record, guild => guild.End(record));
        results = [.. seats.Select(seat => seat.IsHuman ? Pay(seat, referee) : default)];
        isOver = true;
    }

    private (int TrophyDiff, KSDropResult Found) Pay(Seat seat, Referee referee)
    {
        if (referee.HasCheated(seat.Index))
        {
            seat.Player.Account.Suspect += Suspicion;
            Log.Warning($"{seat.Player.ID} has cheated in match {Number}");
            return (0, new());
        }
        var (goals, side, before) = (referee.Sim.Data.Goals, seat.Index & 1, seat.Player.Account.Trophy);
        // Nobody loses trophies to a cheat.
        var isRobbed = goals[side] < goals[side ^ 1] && seats.Any(other => (other.Index & 1) != side && referee.HasCheated(other.Index));
        var outcome = new MatchOutcome(
            Number, match.MatchType, match.Players.Players[seat.Index].Race, goals[side], goals[side ^ 1], isRobbed ? 0 : record.TrophyDiff);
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
