using Quorvex.Battle;

namespace Quorvex.Server;

/// <summary>
/// A match under way: who sits in it, and the clock that hands everybody the same turns. It goes on without its players, and
/// over restarts of the server.
/// </summary>
internal sealed partial class RunningMatch
{
    private const int TurnTime = (int)(KSGlobalDefine.GAME_TURN_FRAMES * KSGlobalDefine.GAME_FRAME_SECONDS * 1000);

    /// <summary>For people, who load as long at any pace.</summary>
    private const int LongestWait = 15_000, LongestLoad = 60_000;

    private const int Suspended = 1000, CheerPause = 5000;

    private readonly MatchHost host;
    private readonly AutoGen.GameRecord record;
    private readonly Battle.GameRecord match;
    private readonly Seat[] seats;
    private readonly List<Session> watchers = [], ready = [], listeners = [];
    private readonly Dictionary<Player, string> guests = [];
    private readonly List<KSLSAction> next = [];
    private bool isStarted;
    private long due, cheered, left;

    public RunningMatch(MatchHost host, AutoGen.GameRecord record, List<KSLSActionList> turns)
    {
        (this.host, this.record) = (host, record);
        match = Battle.GameRecord.Read(record);
        match.Turns = turns;
        seats = [.. match.Players.Players.Select((player, index) => new Seat(index, Owner(player.AccID), !host.World.Cast.Has(player.AccID)))];
        left = host.Now;
        // Players who were in it before a restart find it going on.
        isStarted = turns.Count > 0;
        // Where nobody loads anything, nobody is waited for.
        due = host.Now + (isStarted || !HasPeople ? 0 : LongestLoad * host.Pace);
    }

    public int Number => match.MatchID;

    /// <summary>False where simulated players are among themselves.</summary>
    public bool HasPeople => seats.Any(static seat => seat.IsHuman);

    /// <summary>Nobody who plays here has been connected for a while.</summary>
    public bool IsDeserted => host.Now - left > Limits.TimeToComeBack * host.Pace && seats.All(static seat => seat.Session is null);

    /// <summary>Those who can go on here; nobody once it is over.</summary>
    public IEnumerable<Player> People => isOver ? [] : seats.Where(static seat => seat.IsHuman).Select(static seat => seat.Player);

    /// <summary>He plays here, with or without somebody who leads him.</summary>
    public bool Has(Player player) => !isOver && seats.Any(seat => seat.Player == player);

    /// <summary>When <see cref="Work"/> has something to do, in milliseconds.</summary>
    public long Due => due;

    /// <summary>The player's seat, as long as he can go on from there.</summary>
    public Seat? SeatOf(Player player) => isOver ? null : Array.Find(seats, seat => seat.IsHuman && seat.Player == player);

    /// <summary>Opens the match to this player alone: his seat, or a place to watch from.</summary>
    public string TokenOf(Player player)
    {
        if (SeatOf(player) is { } seat) return seat.Token;
        if (!guests.TryGetValue(player, out var token)) guests.Add(player, token = Secrets.New());
        return token;
    }

    public bool Opens(Player player, string token) =>
        (SeatOf(player)?.Token ?? guests.GetValueOrDefault(player)) is { } own && Secrets.AreEqual(own, token);

    /// <summary>Lets a client in: to its player's seat, or to watch.</summary>
    public void CheckIn(Session session, Player player)
    {
        if (SeatOf(player) is { } seat)
        {
            seat.Sit(session);
            host.World.Idlers.Notice(player);
            foreach (var other in listeners)
                Down.NetMatchPlayerConnectionStateChanged.Send(other.Net, (byte)seat.Index, 1);
        }
        else
        {
            watchers.Add(session);
        }
        Introduce(session, SeatOf(player)?.Index ?? 0);
    }

    /// <summary>The client has loaded everything. The match begins when all have, and late ones get what they missed.</summary>
    public void Ready(Session session)
    {
        // Listening twice would bring every turn twice.
        if (ready.Contains(session)) return;
        ready.Add(session);
        if (isStarted)
        {
            Listen(session);
            TurnFrames.Send(session, Number, match.Turns);
            return;
        }
        if (SeatOf(session) is { } own) own.IsReady = true;
        if (seats.All(seat => seat.IsReady || !seat.IsHuman)) due = host.Now;
        else due = Math.Min(due, host.Now + (LongestWait * host.Pace));
    }

    public void Leave(Session session)
    {
        ready.Remove(session);
        listeners.Remove(session);
        if (watchers.Remove(session)) CountWatchers();
        if (SeatOf(session) is not { } seat) return;
        seat.Sit(null);
        left = host.Now;
        foreach (var other in listeners)
            Down.NetMatchPlayerConnectionStateChanged.Send(other.Net, (byte)seat.Index, 0);
    }

    public void Act(Session session, KSLSActionList scrambled)
    {
        if (SeatOf(session) is not { } seat) return;
        foreach (var action in seat.Restore(scrambled))
            if (action.ActionType == KSLSAction.MatchOver) Tell(seat);
            else if (MayDo(seat, action)) seat.Plan(action);
        if (seat.IsOverrun) session.Close();
    }

    public void Cheer(Session session, AudienceAction action)
    {
        if (!Enum.IsDefined(action) || !watchers.Contains(session) || host.Now < cheered + CheerPause) return;
        cheered = host.Now;
        foreach (var other in listeners)
            Down.NetMatchRecvAudienceAction.Send(other.Net, action);
    }

    /// <summary>Starts the match, or sends the turns that are due.</summary>
    public void Work()
    {
        if (!isStarted) Start();
        // A short hitch is made up for; after a longer one everybody has waited.
        if (host.Now - due > Suspended) due = host.Now;
        for (; due <= host.Now; due += TurnTime)
            Turn();
    }

    private void Start()
    {
        isStarted = true;
        due = host.Now;
        ready.ForEach(Listen);
        // The clients play one turn while the next is under way.
        Turn();
    }

    private void Turn()
    {
        next.Clear();
        if (!isOver)
        {
            Referee.BeginTurn();
            foreach (var seat in seats)
                seat.Act(Referee, next);
        }
        var turn = next.Count == 0 ? KSLSActionList.Empty : new([.. next]);
        if (next.Count > 0) host.Storage.PutTurn(Number, match.Turns.Count, turn);
        match.Turns.Add(turn);
        foreach (var session in listeners)
            BattleDown.NetRecvAction.Send(session.Net, turn);
        if (isOver) return;
        foreach (var action in Computers.Play())
            seats[action.PlayerID.Index].Plan(action);
        if (Referee.Sim.State == State.FINISH) Finish();
    }

    private Referee Referee => field ??= new(host.Content, match);

    private ComputerSeats Computers => field ??= SeatComputers();

    private ComputerSeats SeatComputers()
    {
        var human = (Array.Find(seats, static seat => seat.IsHuman) ?? seats[0]).Player.Account;
        var arena = KSArenaConfigDataCenter.Reached(human.Trophy);
        var settings = match.MatchType != MatchType.ProtectedNormalGame && arena is not null
            ? NpcSettings.Of(arena) : NpcSettings.OfProtectedMatch(KSGameConfigDataCenter.GConfig, arena, human.Suspect, human.Trophy);
        return new(Referee, seats.Where(seat => !seat.IsHuman).ToDictionary(seat => seat.Index, _ => settings));
    }

    /// <summary>
    /// Players act for themselves. In a protected match the client also leads the opponent, which nobody believes; what befell a core or
    /// did not fit is for the server, which sees it by itself.
    /// </summary>
    private static bool MayDo(Seat seat, KSLSAction action) => action.PlayerID.Index == seat.Index
        && action.ActionType is not (KSLSAction.GuardianCast or KSLSAction.CoreDeath or KSLSAction.INVSIG);

    private Player Owner(int account) => host.World.Find(account) ?? throw new InvalidDataException($"{account} plays, but is nobody");

    private Seat? SeatOf(Session session) => Array.Find(seats, seat => seat.Session == session);

    private void Introduce(Session session, int seat) => BattleDown.NetMatchCheckInAck.Send(session.Net, new()
    {
        IsSuccess = true,
        MatchID = Number,
        MatchType = match.MatchType,
        PlayerID = new(seat),
        RandomSeed = match.RandomSeed,
        PlayerCount = match.PlayerCount,
        Players = match.Players.Players,
    });

    private void Listen(Session session)
    {
        Down.NetMatchStartAck.Send(session.Net, new() { type = (byte)match.MatchType, watchCount = watchers.Count });
        listeners.Add(session);
        if (watchers.Contains(session)) CountWatchers();
    }

    private void CountWatchers()
    {
        foreach (var session in listeners)
            Down.NetMatchPropertyChanged.Send(session.Net, BattleProperty.WatchCount, watchers.Count);
    }
}
