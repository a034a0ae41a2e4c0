using System.Text.Json;

namespace Quorvex.Server;

/// <summary>Who stands where: by trophies, by those of a race, by guilds, and at the end of the last season.</summary>
public sealed class Boards(World world)
{
    private const int OnPodium = 3, LocalEverywhere = 3;

    private readonly Dictionary<(ELeaderboardType Type, string? Country), KSLeaderboardInfo> made = [];
    private long second;

    private static int Length => KSGameConfigDataCenter.GConfig.LeaderboardKeepTopN;

    /// <summary>Reckoning one takes long: all who ask in the same second get the same.</summary>
    public KSLeaderboardInfo Get(ELeaderboardType type, ELeaderboardLocation location, Player viewer)
    {
        if (second != Lookups.UnixNow) made.Clear();
        second = Lookups.UnixNow;
        var country = location == ELeaderboardLocation.Global ? null : viewer.Account.Location;
        if (!made.TryGetValue((type, country), out var board)) made.Add((type, country), board = Make(type, country));
        return board;
    }

    /// <summary>The player's place among all, from 1 on.</summary>
    public int PlaceOf(Player player) => 1 + world.Players.Count(other => other.Account.Trophy > player.Account.Trophy);

    /// <param name="country">None for the whole world.</param>
    private KSLeaderboardInfo Make(ELeaderboardType type, string? country)
    {
        var people = world.Players.Where(player => country is null || IsLocal(player, country)).ToList();
        var isPast = type == ELeaderboardType.PersonalPrevious;
        return new()
        {
            RemainSecs = Math.Max(0, KSAccountDataCenter.GetCurrentSeasonRemainSecs()),
            Previous = Past(people, isPast ? Length : OnPodium),
            Current = isPast ? [] : type == ELeaderboardType.Guild ? OfGuilds(people) : Current(people, type),
        };
    }

    private static List<SLeaderboardInfo> Current(List<Player> people, ELeaderboardType type)
    {
        var race = type == ELeaderboardType.Personal ? -1 : (int)type;
        // Any number of accounts have never won anything.
        people = people.FindAll(static player => player.Account is { Trophy: > 0 } or { HighestTrophy: > 0 });
        var before = new Dictionary<Player, int>();
        foreach (var player in people.OrderByDescending(player => AtMidnight(player, race)).ThenByDescending(player => player.ID))
            before.Add(player, before.Count);
        return
        [
            .. people.Select(player => (Player: player, Trophy: TrophyOf(player, race))).Where(entry => entry.Trophy > 0)
                .OrderByDescending(entry => entry.Trophy).ThenByDescending(entry => entry.Player.ID).Take(Length)
                .Select((entry, place) => Views.Row(entry.Player, entry.Trophy, before[entry.Player] - place)),
        ];
    }

    private static List<SLeaderboardInfo> Past(List<Player> people, int count) =>
    [
        .. people.Where(player => player.Account.PreviousSeasonRank > 0).OrderBy(player => player.Account.PreviousSeasonRank).Take(count)
            .Select(player => Views.Row(player, player.Account.PreviousSeasonTrophy, 0)),
    ];

    private List<SLeaderboardInfo> OfGuilds(List<Player> people)
    {
        var guilds = people.Select(static player => Guilds.Of(player.Account)).OfType<AutoGen.Guild>().Distinct().ToList();
        guilds.ForEach(world.Guilds.CountTrophies);
        return
        [
            .. guilds.OrderByDescending(guild => guild.Trophy).Take(Length).Select(guild => new SLeaderboardInfo
            {
                name = guild.LeaderName,
                trophy = guild.Trophy,
                guildID = guild.SerialNumber,
                guildName = guild.Name,
                guildIcon = guild.Icon,
                guildIconBack = guild.IconBackground,
                guildMemCount = guild.MemberCount,
                guildMemMax = guild.MaxMember,
            }),
        ];
    }

    /// <summary>A part of the simulated players is at home everywhere.</summary>
    private bool IsLocal(Player player, string country) =>
        world.Cast.Has(player.ID) ? player.ID % LocalEverywhere == 0 : player.Account.Location == country;

    private static int TrophyOf(Player player, int race) =>
        race < 0 ? player.Account.Trophy : JsonSerializer.Deserialize<int[]>(player.Account.RaceTrophy)![race];

    /// <summary>Whoever has not played today stands as he did.</summary>
    private static int AtMidnight(Player player, int race) =>
        Memo.Read<Morning>(player, Morning.Subject) is { } morning && morning.Day == Days.Today(Lookups.UnixNow) ? morning.Trophies[race + 1] : TrophyOf(player, race);
}

/// <summary>How many trophies a player had when his day began: all, then by race.</summary>
internal sealed record Morning
{
    public const string Subject = "Morning";

    public int Day { get; init; }
    public int[] Trophies { get; init; } = [];

    public static void Keep(World world, Player player, long now) => Memo.Write(world, player, Subject, new Morning
    {
        Day = Days.Today(now),
        Trophies = [player.Account.Trophy, .. JsonSerializer.Deserialize<int[]>(player.Account.RaceTrophy)!],
    });
}
