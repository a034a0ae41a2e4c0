using System.Text.Json;
using AutoGen;

namespace Quorvex.Server;

internal readonly record struct LeagueMember(Player Player, int Group, int Score, long Joined);

/// <summary>A league at this moment: who is in it, who leads, and what that is worth.</summary>
internal sealed class LeagueTable
{
    private const int SimulatedPeople = 12, JoinPause = 60, MostInHour = 9, Hour = 3600;

    private readonly LeagueBook book;
    private readonly int number;

    public LeagueTable(World world, int number, LeagueBook book)
    {
        (this.number, this.book) = (number, book);
        Host = world.Find(book.Host);
        var people = book.People.Where(entry => world.Find(entry.Key) is not null)
            .Select(entry => new LeagueMember(world.Find(entry.Key)!, entry.Value.Group, entry.Value.Score, entry.Value.Joined));
        Members = [.. people.Concat(Simulated(world)).OrderByDescending(member => member.Score).ThenBy(member => member.Joined)];
    }

    /// <summary>In the order of their places.</summary>
    public List<LeagueMember> Members { get; }

    public bool HasBegun => Lookups.UnixNow >= book.Start;
    public bool HasFinished => Lookups.UnixNow >= book.End;

    public int Pot => Members.Count * Fee;
    public int Fee => Choice(Rules.LeagueRegistrationFeeList, book.Scale);
    public int GroupPrize => (int)(Pot * Rules.LeagueRewardTopGroupPrizeCoef);

    /// <summary>The groups with their scores, the best first.</summary>
    public IEnumerable<(int Group, int Score)> Groups => Enumerable.Range(0, book.Groups.Length)
        .Select(group => (Group: group, Score: Members.Where(member => member.Group == group).Sum(member => member.Score)))
        .OrderByDescending(group => group.Score).ThenBy(group => Members.Where(member => member.Group == group.Group).Select(member => member.Joined).DefaultIfEmpty(long.MaxValue).Min());

    /// <summary>The shares of the places: from which to which, and how much each of them gets.</summary>
    public IEnumerable<(int From, int To, int Prize)> Prizes
    {
        get
        {
            var from = 1;
            foreach (var (to, percent) in Numbers(Rules.LeagueRewardSegment).Zip(Numbers(Rules.LeagueRewardPercent)))
            {
                yield return (from, to, (int)((long)Pot * percent / 100 / (to - from + 1)));
                from = to + 1;
            }
        }
    }

    private static GameConfig Rules => KSGameConfigDataCenter.GConfig;

    private Player? Host { get; }

    public static List<int> Numbers(string list) => RecordTexts.Numbers(Rules, list, ' ');

    public static int Choice(string list, int index) => Numbers(list) is var numbers ? numbers[Math.Clamp(index, 0, numbers.Count - 1)] : 0;

    /// <summary>The player's place from 1 on, and what he wins: for it, and for his group. Nobody wins without points.</summary>
    public (int Rank, int Prize, int GroupPrize) Result(Player player)
    {
        var place = Members.FindIndex(member => member.Player == player);
        if (place < 0 || Members[place].Score == 0) return (place + 1, 0, 0);
        var prize = Prizes.FirstOrDefault(prize => place < prize.To).Prize;
        var best = Groups.First().Group;
        return (place + 1, prize, Members[place].Group == best ? GroupPrize / Members.Count(member => member.Group == best && member.Score > 0) : 0);
    }

    /// <summary>Groups stay about equal once there are enough players.</summary>
    public bool IsFull(int group)
    {
        var (groups, people) = (book.Groups.Length, Members.Count);
        return people >= Rules.LeagueMaxParticipants || (groups * Rules.LeagueSubForbidPer >= 100 && people >= Rules.LeagueSubForbidMin
            && Members.Count(member => member.Group == group) > (people * Rules.LeagueSubForbidPer / 100f) + Rules.LeagueSubForbidTolerance);
    }

    public KSLeagueView View(Player viewer)
    {
        var guild = Host is null ? null : Guilds.Of(Host.Account);
        var (now, isMember) = (Lookups.UnixNow, viewer.Account.LeagueID == number);
        return new()
        {
            View = new()
            {
                LeagueID = number,
                Title = book.Title,
                Description = book.Description,
                Scale = book.Scale,
                Duration = book.Duration,
                RemainingTime = (int)Math.Max(0, (HasBegun ? book.End : book.Start) - now),
                HasBegan = HasBegun,
                HasFinished = HasFinished,
                HasPassword = book.Password.Length > 0,
                Password = isMember ? book.Password : "",
                GameOnTournamentID = Tournaments.IDsOf(number).Tournament,
                GameOnMatchID = Tournaments.IDsOf(number).Match,
                HostAccountID = book.Host,
                HostAccountName = Host?.Account.PlayerName ?? "",
                HostAccountGuildID = guild?.SerialNumber ?? 0,
                HostAccountGuildName = guild?.Name ?? "",
                HostAccountGuildIcon = guild?.Icon ?? "",
                HostAccountGuildIconBg = guild?.IconBackground ?? "",
                ParticipantCnt = Members.Count,
                RegistrationFee = Fee,
                TotalPrize = Pot,
                TopGroupPrize = GroupPrize,
                Top3Prizes = JsonSerializer.Serialize(Prizes.Where(prize => prize.From == prize.To).Take(3).Select(prize => prize.Prize)),
                GroupNames = JsonSerializer.Serialize(book.Groups),
                GroupPlayerCnts = JsonSerializer.Serialize(book.Groups.Select((_, group) => Members.Count(member => member.Group == group))),
                GroupScores = JsonSerializer.Serialize(Groups.Select(group => new Dictionary<string, int> { [$"{group.Group}"] = group.Score })),
                SelfScore = Members.Find(member => member.Player == viewer).Score,
            },
        };
    }

    /// <summary>Simulated players come one a minute to what is open to all, evenly to its groups, and each scores at a pace of his own.</summary>
    private IEnumerable<LeagueMember> Simulated(World world)
    {
        if (book.Password.Length > 0) yield break;
        var (now, cast, luck) = (Lookups.UnixNow, world.Cast.Players.ToList(), new Luck(world.Seed ^ (int)book.Founded));
        var count = Math.Min(SimulatedPeople, (Math.Min(now, book.Start) - book.Founded) / JoinPause);
        var hours = (Math.Clamp(now, book.Start, book.End) - book.Start) / (double)Hour;
        for (var i = 0; i < count && cast.Count > 0; i++)
        {
            var (player, pace) = (luck.Take(cast), luck.NextDouble() * MostInHour);
            yield return new(player, i % book.Groups.Length, (int)(pace * hours), book.Founded + ((i + 1) * JoinPause));
        }
    }
}
