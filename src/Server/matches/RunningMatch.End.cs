using Quorvex.Battle;

namespace Quorvex.Server;

// How the match ends: in the turn in which the referee's battle does, everybody is paid. Clients ask a moment later.
internal sealed partial class RunningMatch
{
    private (int TrophyDiff, KSDropResult Found)[] results = [];
    private bool isOver;
    private int lastTurn;

    /// <summary>Everybody who is connected knows how it ended, and spectators have enough turns in hand to see it.</summary>
    public bool IsDone => isOver && match.Turns.Count >= lastTurn && seats.All(seat => seat.Session is null || seat.HasResult);

    /// <summary>Nobody can come in any more.</summary>
    public bool IsOver => isOver;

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

    private void Finish()
    {
        host.World.Changes.Undoing(() => (isOver, results) = (false, []));
        isOver = true;
        lastTurn = match.Turns.Count + KSGlobalDefine.GAME_ALLOW_PENDING_MAX_TURNS;
        host.Records.Finish(record, match, Referee.Sim);
        GuildMatches.Tell(host.World, record, guild => guild.End(record));
        foreach (var seat in seats)
        {
            if (seat.Session is not null) host.World.Idlers.Keep(seat.Player);
            // Simulated players never log in; whom somebody has met was there.
            if (!seat.IsHuman && HasPeople) seat.Player.Account.LastLoginDate = (int)Lookups.UnixNow;
        }
        results = [.. seats.Select(seat => seat.IsHuman ? Pay(seat) : default)];
    }

    private (int TrophyDiff, KSDropResult Found) Pay(Seat seat)
    {
        var (goals, side, before) = (Referee.Sim.Data.Goals, seat.Index & 1, seat.Player.Account.Trophy);
        var outcome = new MatchOutcome(
            Number, match.MatchType, match.Players.Players[seat.Index].Race, goals[side], goals[side ^ 1], record.TrophyDiff);
        var found = new MatchPay(host.World, seat.Player, Lookups.UnixNow).Pay(outcome);
        MatchDeeds.Count(host.World, seat.Player, match, seat.Index, outcome);
        return (seat.Player.Account.Trophy - before, found);
    }

    /// <summary>Answers a client whose battle is over. One that says so too early has gone astray: its next start brings it back into the match.</summary>
    private void Tell(Seat seat)
    {
        seat.HasResult = isOver;
        var (diff, found) = isOver ? results[seat.Index] : (0, new());
        Down.NetMatchOverAck.Send(seat.Session!.Net, diff, !isOver, found);
    }
}
