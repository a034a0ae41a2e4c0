using AutoGen;

namespace Quorvex.Server;

/// <summary>
/// Leagues that players run among themselves. Simulated hosts always have one that prepares and one that runs; they are founded
/// when somebody asks.
/// </summary>
internal sealed class Leagues(World world)
{
    private const string Category = "LeagueBook";
    private const int MostOpen = 100, SimulatedLength = 21600, PrizeDays = 7, WinPoints = 3;

    private static readonly string[] GroupNames = ["Candles", "Ferry", "Socks", "Buttons", "Bells", "Moths"];

    private static readonly (string Title, string Description)[] SimulatedCups =
    [
        ("Attic Cup", "Whoever climbs highest may keep the ladder."), ("Quiet Evening", "No shouting, no biting, no glue."),
        ("Kite Weather", "The wind is good. Bring string."), ("Buttons and Crowns", "One of them counts. Guess which."),
        ("Brave Teaspoons", "For everybody who has ever stirred something."),
    ];

    private static GameConfig Rules => KSGameConfigDataCenter.GConfig;

    private IEnumerable<CoreObjectProxy> Records => world.Common.Records.Values.Where(record => record.ID.Category == Category);

    /// <summary>All that have not been forgotten, the latest first.</summary>
    public List<(int Number, LeagueBook Book)> All
    {
        get
        {
            var now = Lookups.UnixNow;
            foreach (var old in Records.Where(record => Memo.Read<LeagueBook>(record).End + (PrizeDays * Days.Length) < now).ToList())
                Forget(old);
            for (var start = now - (now % SimulatedLength); start <= now + SimulatedLength; start += SimulatedLength)
                if (!Records.Any(record => Memo.Read<LeagueBook>(record) is var book && world.Cast.Has(book.Host) && book.Start == start)) Simulate(start);
            return [.. Records.Select(record => (record.SerialNumber, Memo.Read<LeagueBook>(record))).OrderBy(league => league.SerialNumber)];
        }
    }

    public LeagueTable? Find(int number) => Book(number) is { } book ? new(world, number, book) : null;

    public LeagueBook? Book(int number) => Record(number) is { } record ? Memo.Read<LeagueBook>(record) : null;

    public IEnumerable<LeagueTable> Recommended(Player player) => All
        .Where(league => league.Book.End > Lookups.UnixNow && league.Book.Password.Length == 0 && league.Number != player.Account.LeagueID)
        .OrderBy(league => Math.Abs(league.Book.Start - Lookups.UnixNow)).Take(Rules.LeagueRecommendedCount).Select(league => new LeagueTable(world, league.Number, league.Book));

    public IEnumerable<LeagueTable> Called(string title) => All
        .Where(league => league.Book.End > Lookups.UnixNow
            && (league.Book.Title.Contains(title.Trim(), StringComparison.OrdinalIgnoreCase) || title.Trim() == $"{-league.Number}"))
        .Take(Rules.LeagueRecommendedCount).Select(league => new LeagueTable(world, league.Number, league.Book));

    public bool IsCrowded => All.Count(league => league.Book.End > Lookups.UnixNow) >= MostOpen;

    /// <summary>A new league, which its host has not joined yet.</summary>
    public int Found(LeagueBook book)
    {
        var record = world.Changes.Add(world.Common, Category);
        Memo.Write(record, book);
        return record.SerialNumber;
    }

    public void Change(int number, LeagueBook book) => Memo.Write(Record(number)!, book);

    /// <summary>The league is over for a player, who may join the next one.</summary>
    public static void Leave(Account account, int won = 0)
    {
        account.LeagueRewardAmount = Goods.Sum(account.LeagueRewardAmount, won);
        (account.LeagueID, account.LeagueSubGroup) = (0, -1);
    }

    /// <summary>A league match was played.</summary>
    public void Score(Player player, MatchOutcome outcome)
    {
        if (Book(player.Account.LeagueID) is not { } book || !book.People.TryGetValue(player.ID, out var entry) || book.End <= Lookups.UnixNow) return;
        entry.Score += outcome.Goals + (outcome.IsWin ? WinPoints : 0);
        Change(player.Account.LeagueID, book);
    }

    /// <summary>Two members of a league that runs now may fight for it.</summary>
    public bool MayFight(Player player) =>
        player.Account.LeagueSubGroup >= 0 && Find(player.Account.LeagueID) is { HasBegun: true, HasFinished: false };

    /// <summary>A simulated member who takes the seat for which nobody is there.</summary>
    public Player? Opponent(Player player) => Find(player.Account.LeagueID)?.Members.Select(member => member.Player).Where(other => world.Cast.Has(other.ID))
        .MinBy(other => Math.Abs(other.Account.Trophy - player.Account.Trophy));

    private CoreObjectProxy? Record(int number) => world.Common.Records.GetValueOrDefault(new(Category, number));

    /// <summary>Whoever has not come for his prize finds it in his mail.</summary>
    private void Forget(CoreObjectProxy record)
    {
        var (number, book) = (record.SerialNumber, Memo.Read<LeagueBook>(record));
        var table = new LeagueTable(world, number, book);
        foreach (var player in book.People.Keys.Select(world.Find).OfType<Player>().Where(player => player.Account.LeagueID == number))
        {
            var (_, prize, groupPrize) = table.Result(player);
            Leave(player.Account, prize + groupPrize);
            if (prize + groupPrize > 0)
                new Mailbox(world, player).Send(
                    EMailType.EMT_TOURNAMENT, KSGlobalString.MAIL_LEAGUE_PRIZE, KSGlobalString.MAIL_LEAGUE_PRIZE_TEXT, new() { [$"{Goods.GoldID}"] = prize + groupPrize });
        }
        world.Changes.Remove(record);
    }

    private void Simulate(long start)
    {
        var luck = new Luck(world.Seed ^ (int)start);
        var (title, description) = SimulatedCups[start / SimulatedLength % SimulatedCups.Length];
        Found(new()
        {
            Title = title,
            Description = description,
            Groups = GroupNames[..luck.Range(3, GroupNames.Length + 1)],
            Host = world.Cast.Players[luck.Next(world.Cast.Players.Count)].ID,
            Founded = start - SimulatedLength,
            Start = start,
            Duration = SimulatedLength,
        });
    }
}
