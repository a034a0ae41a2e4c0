using Quorvex.Battle;

namespace Quorvex.Server;

/// <summary>All running matches, with their common clock. It is the machine's: no moved date speeds up a match.</summary>
public sealed class MatchHost
{
    private readonly Inbox inbox;
    private readonly List<RunningMatch> running = [];
    private readonly Lazy<BattleContent> content = new(static () => BattleContent.Load(ContentFolder.Path, BattleErrors.Instance));

    internal MatchHost(World world, Storage storage, Inbox inbox, int pace)
    {
        (World, Storage, this.inbox, Pace) = (world, storage, inbox, pace);
        (Records, Queue, Invitations) = (new(world), new(this), new(this));
        foreach (var record in Records.Unfinished())
            if (!World.Do(() => Resume(record))) World.Do(() => Records.Abandon(record));
    }

    /// <summary>How many times faster than usual matches run.</summary>
    internal int Pace { get; }

    /// <summary>In milliseconds.</summary>
    internal long Now => Environment.TickCount64 * Pace;

    internal World World { get; }
    internal Storage Storage { get; }
    internal MatchRecords Records { get; }
    internal Matchmaker Queue { get; }
    internal Invitations Invitations { get; }

    /// <summary>Takes a moment at first use, on any thread.</summary>
    internal BattleContent Content => content.Value;

    /// <summary>How long nothing has to be done.</summary>
    public TimeSpan UntilDue
    {
        get
        {
            var due = Math.Min(Queue.Due, Invitations.Due);
            foreach (var match in running)
                due = Math.Min(due, match.Due);
            return due == long.MaxValue ? Timeout.InfiniteTimeSpan : TimeSpan.FromMilliseconds(Math.Max(0, due - Now) / (double)Pace);
        }
    }

    /// <summary>Does all that is due.</summary>
    public void Work()
    {
        if (Queue.Due <= Now) World.Do(Queue.Work);
        if (Invitations.Due <= Now) World.Do(Invitations.Work);
        for (var i = running.Count - 1; i >= 0; i--)
        {
            var match = running[i];
            if (match.IsDone) running.RemoveAt(i);
            else if (match.Due <= Now && !World.Do(match.Work)) World.Do(match.Abandon);
        }
        if (running.Count > Limits.Matches) MakeRoom();
    }

    /// <summary>The match in which the player has a seat now.</summary>
    internal RunningMatch? Of(Player player) => running.Find(match => match.SeatOf(player) is not null);

    /// <summary>Everybody who has a seat now.</summary>
    internal HashSet<Player> People => [.. running.SelectMany(static match => match.People)];

    /// <summary>The match in which he is to be seen, also of a simulated player.</summary>
    internal RunningMatch? With(Player player) => running.Find(match => match.Has(player));

    internal RunningMatch? Find(int number) => running.Find(match => match.Number == number && !match.IsOver);

    /// <summary>Begins a match of these players, by seat.</summary>
    internal RunningMatch Begin(MatchType type, IReadOnlyList<Player> players)
    {
        var record = Records.Begin(MatchRecords.Plan(type, players));
        var match = new RunningMatch(this, record, []);
        GuildMatches.Tell(World, record, guild => guild.Begin(record));
        running.Add(match);
        World.Changes.Undoing(() => running.Remove(match));
        return match;
    }

    /// <summary>
    /// Begins a match on which two players have agreed, and calls both: against each other or, in a kind for four, side by side.
    /// </summary>
    internal void Begin(MatchType type, Player one, Player other)
    {
        List<Player> players = [one, other];
        if (Matchmaker.Seats(type) == 4)
        {
            players.Insert(1, World.Cast.Near(one.Account.Trophy, players));
            players.Add(World.Cast.Near(other.Account.Trophy, players));
        }
        var match = Begin(type, players);
        foreach (var player in players)
            if (match.SeatOf(player) is { } seat)
                foreach (var session in player.Sessions)
                    Down.NetMatchedAck.Send(session.Net, new(Ports.Host, World.Ports.Battle, seat.Token, match.Number));
    }

    /// <summary>Reckons on another thread, and goes on with the result on this one.</summary>
    /// <param name="failed">Runs instead if either throws.</param>
    internal void InBackground<T>(Func<T> reckon, Action<T> then, Action? failed = null) => Task.Run(() =>
    {
        try
        {
            var result = reckon();
            inbox.Add(() =>
            {
                if (!World.Do(() => then(result)) && failed is not null) World.Do(failed);
            });
        }
        catch (Exception error)
        {
            Log.Exception(error);
            if (failed is not null) inbox.Add(() => World.Do(failed));
        }
    });

    /// <summary>Strangers who only begin matches end nobody else's: those of the oldest accounts go on in any case.</summary>
    private void MakeRoom()
    {
        // Numbers count down.
        foreach (var match in running.Where(static match => match.People.Any()).OrderByDescending(static match => match.People.Max(static player => player.ID))
            .Skip(Limits.Matches).Where(static match => match.IsDeserted).ToArray())
            World.Do(match.Abandon);
    }

    /// <summary>Under other rules it would be another battle.</summary>
    private void Resume(AutoGen.GameRecord record)
    {
        if (record.ABVersion == KSGameConfigDataCenter.GConfig.ABVersion) running.Add(new(this, record, Storage.Turns(record.SerialNumber)));
        else Records.Abandon(record);
    }
}
