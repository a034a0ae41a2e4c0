namespace Quorvex.Server;

/// <summary>Brings players together who wish for the same kind of match. Nobody waits long: simulated players fill the seats.</summary>
internal sealed class Matchmaker(MatchHost host)
{
    private const int LongestWait = 5000, WaitAlone = 500;

    /// <summary>Until a simulated player may come again.</summary>
    private const int MatchesBetween = 10;

    private readonly List<Wish> waiting = [];

    /// <summary>When somebody has waited long enough.</summary>
    public long Due => waiting.Count == 0 ? long.MaxValue : waiting.Min(wish => wish.Until);

    /// <summary>How many sit in a match of that kind; 0 for those that nobody can simply ask for.</summary>
    public static int Seats(MatchType type) => type switch
    {
        MatchType.NormalGame or MatchType.FixedCardLevelGame or MatchType.MaxCardLevelGame or MatchType.ProtectedNormalGame
            or MatchType.LeagueGame => 2,
        MatchType.NormalGame2v2 or MatchType.FixedCardLevelGame2v2 or MatchType.MaxCardLevelGame2v2 => 4,
        _ => 0,
    };

    public bool Has(Player player) => waiting.Exists(wish => wish.Player == player);

    public void Join(Session session, Player player, MatchType type)
    {
        Leave(player);
        waiting.Add(new(session, player, type, host.Now + PatienceOf(player, type)));
        Work();
    }

    public void Leave(Player player) => waiting.RemoveAll(wish => wish.Player == player);

    public void Leave(Session session) => waiting.RemoveAll(wish => wish.Session == session);

    public void Work()
    {
        foreach (var first in waiting.ToArray())
            if (waiting.Contains(first) && Company(first) is { } people)
                Begin(first.Type, people);
    }

    /// <summary>Those who play with him: enough of his strength. Simulated players take the seats that are left once he has waited long enough.</summary>
    private List<Wish>? Company(Wish first)
    {
        var (seats, isLate) = (first.Type == MatchType.ProtectedNormalGame ? 1 : Seats(first.Type), host.Now >= first.Until);
        var people = waiting.Where(other => MayMeet(first, other) && Distance(first, other) <= MostApart(first.Type))
            .OrderBy(other => Distance(first, other)).Take(seats).ToList();
        return people.Count == seats || isLate ? people : null;
    }

    private void Begin(MatchType type, List<Wish> people)
    {
        waiting.RemoveAll(people.Contains);
        var players = people.ConvertAll(wish => wish.Player);
        while (players.Count < Seats(type))
            players.Add(Substitute(type, players));
        var match = host.Begin(type, players);
        foreach (var wish in people)
            Down.NetMatchedAck.Send(wish.Session.Net, new(Ports.Host, host.World.Ports.Battle, match.SeatOf(wish.Player)!.Token, match.Number));
    }

    /// <summary>A simulated player for a seat that is left; in a league one of its members, else nobody whom the player has met lately.</summary>
    private Player Substitute(MatchType type, List<Player> players)
    {
        if (type == MatchType.LeagueGame && new Leagues(host.World).Opponent(players[0]) is { } member) return member;
        return host.World.Cast.Near(players[0].Account.Trophy, [.. players, .. host.Records.Met(players[0], MatchesBetween)]);
    }

    /// <summary>A player who is alone here has nobody to wait for.</summary>
    private int PatienceOf(Player player, MatchType type) =>
        type == MatchType.ProtectedNormalGame ? 0 : host.World.Players.Any(other => other != player && other.Sessions.Count > 0) ? LongestWait : WaitAlone;

    private static bool MayMeet(Wish one, Wish other) =>
        one.Type == other.Type && (one.Type != MatchType.LeagueGame || one.Player.Account.LeagueID == other.Player.Account.LeagueID);

    private static int Distance(Wish one, Wish other) => Math.Abs(one.Player.Account.Trophy - other.Player.Account.Trophy);

    private static int MostApart(MatchType type)
    {
        var rules = KSGameConfigDataCenter.GConfig;
        return type switch
        {
            MatchType.FixedCardLevelGame => rules.FixedCardLevelScoreDiff,
            MatchType.MaxCardLevelGame => rules.MaxCardLevelScoreDiff,
            MatchType.NormalGame2v2 => rules.Normal2v2ScoreDiff,
            MatchType.FixedCardLevelGame2v2 => rules.FixedCardLevel2v2ScoreDiff,
            MatchType.MaxCardLevelGame2v2 => rules.MaxCardLevel2v2ScoreDiff,
            MatchType.LeagueGame => int.MaxValue,
            _ => rules.NormalScoreDiff,
        };
    }

    private sealed record Wish(Session Session, Player Player, MatchType Type, long Until);
}
