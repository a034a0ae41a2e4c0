using System.Text.Json;
using AutoGen;

namespace Quorvex.Server;

/// <summary>The guilds that simulated players have. They are there in old worlds, too, and never end.</summary>
internal static class GuildSeed
{
    private const int CoLeaders = 1, Officers = 3;

    /// <summary>Of so many simulated players, so many are in a guild.</summary>
    private const int Each = 5, Taken = 3;

    public static bool Has(World world, Guild guild) => world.Names.Find(Names.Guild, guild.Name)?.Account == guild.SerialNumber;

    public static IEnumerable<Guild> All(World world) => world.Names.Starting(Names.Guild, "").Select(name => world.FindGuild(name.Account)).OfType<Guild>();

    /// <summary>Founds those that the world does not have yet.</summary>
    public static void Begin(World world)
    {
        var free = world.Cast.Players.Where((player, index) => index % Each < Taken && Guilds.Of(player.Account) is null).ToList();
        var (rows, luck) = (Read(), new KSRandom(world.Seed));
        // Mixed over the arenas, and not all of one size.
        var dealt = free.ToLookup(_ => luck.Next(rows.Length));
        for (var i = 0; i < rows.Length; i++)
        {
            var row = rows[i];
            if (world.Names.Find(Names.Guild, row.Name) is not null) continue;
            var guild = world.Guilds.Found(row.Name, row.Text, row.Picture, row.Ground, row.IsOpen ? EGuildAllowWay.AutoAllow : EGuildAllowWay.ManualAllow, row.Trophies, row.Region);
            world.Changes.Set(new(Names.Guild, row.Name, guild.SerialNumber));
            var members = dealt[i].OrderByDescending(static player => player.Account.Trophy).ToList();
            for (var place = 0; place < members.Count; place++)
                Guilds.Move(members[place], guild, place switch
                {
                    0 => EGuildIdentity.Leader,
                    <= CoLeaders => EGuildIdentity.CoLeader,
                    <= CoLeaders + Officers => EGuildIdentity.Officer,
                    _ => EGuildIdentity.Trainee,
                });
            world.Guilds.CountTrophies(guild);
        }
    }

    private static Row[] Read()
    {
        using var file = typeof(GuildSeed).Assembly.GetManifestResourceStream("guilds.json")!;
        return JsonSerializer.Deserialize<Row[]>(file)!;
    }

    private sealed record Row(string Name, string Text, string Ground, string Picture, bool IsOpen, int Trophies, int Region);
}
