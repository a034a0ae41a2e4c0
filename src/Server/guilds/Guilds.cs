using AutoGen;

namespace Quorvex.Server;

/// <summary>Who is in which guild, with which rank. The lists of a guild have the names of the ranks.</summary>
public sealed class Guilds(World world)
{
    private static readonly EGuildIdentity[] Ranks =
        [EGuildIdentity.Leader, EGuildIdentity.CoLeader, EGuildIdentity.Officer, EGuildIdentity.SeniorMember, EGuildIdentity.Trainee];

    public static Guild? Of(Account account) => account.BelongGuild is [{ ID: < 0 } id, ..] ? Guild.Resolve(id.ID) : null;

    public static bool IsRank(EGuildIdentity rank) => Ranks.Contains(rank);

    /// <summary>The highest rank first, and in each those who have it longest.</summary>
    public IEnumerable<Player> Members(Guild guild) => Ranks.SelectMany(rank => List(guild, rank)).Select(id => world.Find(id.ID)).OfType<Player>();

    /// <summary>Not all members are simulated.</summary>
    public bool HasPeople(Guild guild) => Members(guild).Any(static member => !member.IsSimulated);

    public Player? Member(Guild guild, int account) =>
        world.Find(account) is { } player && Of(player.Account) == guild ? player : null;

    /// <summary>Whose connections must hear of a change. Of a guild only its own record goes out; its texts are asked for.</summary>
    public IEnumerable<Session> Audience(Player owner, CoreObjectProxy record) =>
        owner.Guild is not { } guild ? owner.Sessions : record == guild ? Members(guild).SelectMany(member => member.Sessions) : [];

    public static bool IsFull(Guild guild) => guild.MemberCount >= guild.MaxMember;

    /// <summary>Whether nobody else may get this rank.</summary>
    public static bool IsTaken(Guild guild, EGuildIdentity rank) => rank switch
    {
        EGuildIdentity.CoLeader => List(guild, rank).Length >= Evolution(guild).MaxCoLeader,
        EGuildIdentity.Officer => List(guild, rank).Length >= Evolution(guild).MaxOfficer,
        _ => false,
    };

    public Guild Found(string name, string description, string picture, string ground, EGuildAllowWay rule, int trophies, int region)
    {
        var guild = world.NewGuild();
        var size = CoreObjectProxyManager.Instance.getStaticCoreObjects<GuildEvolution>().First();
        (guild.Name, guild.Description, guild.Icon, guild.IconBackground) = (name, description, picture, ground);
        (guild.AllowWay, guild.TrophyMin, guild.Location) = (rule, trophies, [new(GuildLocation.Category, region)]);
        (guild.Evolution, guild.Lv, guild.MaxMember) = ([size.ID], size.Lv, size.MaxMember);
        (guild.CreateDate, guild.ChestRecord) = ((int)Lookups.UnixNow, "{}");
        return guild;
    }

    /// <summary>The only way into a guild, out of it, and from rank to rank.</summary>
    public static void Move(Player player, Guild? to, EGuildIdentity rank = EGuildIdentity.NonGuildMem)
    {
        var (account, from) = (player.Account, Of(player.Account));
        if (from is not null)
        {
            SetList(from, account.GuildIdentity, [.. List(from, account.GuildIdentity).Where(id => id != account.ID)]);
            if (from != to) from.MemberCount--;
        }
        account.BelongGuild = to is null ? [] : [to.ID];
        account.GuildIdentity = rank;
        if (to is null) return;
        SetList(to, rank, [.. List(to, rank), account.ID]);
        if (rank == EGuildIdentity.Leader) to.LeaderName = account.PlayerName;
        if (from == to) return;
        to.MemberCount++;
        foreach (var session in player.Sessions)
            session.Adding(to);
    }

    /// <summary>Somebody new is there, and everybody reads it.</summary>
    public void Enter(Player player, Guild guild, EGuildIdentity rank = EGuildIdentity.Trainee, int told = KSGlobalString.GUILD_TOLD_JOINED)
    {
        Move(player, guild, rank);
        CountTrophies(guild);
        new Tasks(world, player).Count("guild");
        new GuildChest(world, guild).Refresh(Lookups.UnixNow);
        new GuildTalk(world, guild).Tell(told, player.Account.PlayerName);
    }

    /// <summary>The same for somebody who has waited for it, wherever he is now.</summary>
    public void Accept(Player applicant, Guild guild)
    {
        Enter(applicant, guild);
        applicant.Tell(EInGameMsgType.AllowJoin, KSGlobalString.GUILD_TOLD_ACCEPTED, guild.Name);
    }

    /// <summary>The opposite.</summary>
    public void TurnDown(Player applicant, Guild guild)
    {
        if (Of(applicant.Account) is null) Tell(applicant, guild, KSGlobalString.GUILD_TOLD_REFUSED, KSGlobalString.MAIL_GUILD_REFUSED, KSGlobalString.MAIL_GUILD_REFUSED_TEXT);
    }

    /// <summary>
    /// Takes a member out, and all read it. A leader leaves the guild to the next person, or else to a simulated member; a guild that
    /// players have founded ends with the last of them.
    /// </summary>
    /// <param name="by">Who removes him; none if he goes himself.</param>
    public void Leave(Player player, Player? by = null)
    {
        var (guild, name) = (Of(player.Account)!, player.Account.PlayerName);
        var isLeader = player.Account.GuildIdentity == EGuildIdentity.Leader;
        new GuildChest(world, guild).Leave(player);
        Move(player, null);
        CountTrophies(guild);
        var talk = new GuildTalk(world, guild);
        talk.Forget(player.ID);
        if (!HasPeople(guild) && !GuildSeed.Has(world, guild))
        {
            End(guild);
            return;
        }
        if (by is null) talk.Tell(KSGlobalString.GUILD_TOLD_LEFT, name);
        else
        {
            talk.Tell(KSGlobalString.GUILD_TOLD_REMOVED, by.Account.PlayerName, name);
            Tell(player, guild, KSGlobalString.GUILD_TOLD_DISMISSED, KSGlobalString.MAIL_GUILD_DISMISSED, KSGlobalString.MAIL_GUILD_DISMISSED_TEXT);
        }
        if (!isLeader || Members(guild).OrderBy(static member => member.IsSimulated).FirstOrDefault() is not { } heir) return;
        Move(heir, guild, EGuildIdentity.Leader);
        talk.Tell(KSGlobalString.GUILD_TOLD_LEADS, heir.Account.PlayerName);
    }

    /// <summary>All trophies of the members, as they are now.</summary>
    public void CountTrophies(Guild guild)
    {
        var trophies = Members(guild).Sum(member => member.Account.Trophy);
        if (guild.Trophy != trophies) guild.Trophy = trophies;
    }

    /// <summary>Those that the player may join come first.</summary>
    public IEnumerable<Guild> For(Account account) => world.AllGuilds
        .OrderBy(guild => guild.AllowWay == EGuildAllowWay.DenyAllow || IsFull(guild) || account.Trophy < guild.TrophyMin)
        .ThenBy(guild => guild.AllowWay).ThenByDescending(guild => guild.TrophyMin).ThenByDescending(guild => guild.SerialNumber);

    /// <summary>Whoever is away or in a match sees no banner, and reads it in his mail.</summary>
    private void Tell(Player player, Guild guild, int banner, int title, int text)
    {
        if (player.Sessions.Exists(static session => !session.IsInMatch)) player.Tell(EInGameMsgType.System, banner, guild.Name);
        else if (!player.IsSimulated) new Mailbox(world, player).Send(EMailType.EMT_NOTICE, title, text, []);
    }

    private static GuildEvolution Evolution(Guild guild) => GuildEvolution.Resolve(guild.Evolution![0].ID)!;

    private static CoreID[] List(Guild guild, EGuildIdentity rank) => guild.getAttribute($"{rank}").ToCoreIDs() ?? [];
    private static void SetList(Guild guild, EGuildIdentity rank, CoreID[] members) => guild.setAttribute($"{rank}", members);

    private void End(Guild guild)
    {
        foreach (var member in Members(guild).ToList())
            Move(member, null);
        world.Remove(world.OwnerOf(guild));
    }
}
