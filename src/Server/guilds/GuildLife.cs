using AutoGen;
using static Quorvex.KSGuildChatCenter;

namespace Quorvex.Server;

/// <summary>
/// What simulated members do, so that one person alone finds a living guild. They give, ask and answer by the same methods as
/// people. All of it follows from the guild and the time.
/// </summary>
internal sealed class GuildLife(World world)
{
    private const string Category = "GuildLife", Until = "Until";
    private const int Pause = 5000, Minute = 60, HalfHour = 1800, LongestPast = 3600, TimeToDecide = 20, DaysToDecide = 7, FirstMinutes = 5;
    private const int JoinTime = 5, TimeForPeople = 30, RoomEvery = 10, RoomTime = 120, FightPause = 180;
    private const int HoursRound = 9, HoursThere = 3, OpenRequests = 2, MostFollowers = 10, MinutesBetweenFollowers = 5;

    private readonly Dictionary<Guild, (RunningMatch? Match, long Ended)> fights = [];
    private long due;

    /// <summary>Simulated players come and go: a third of them is there at any time.</summary>
    public static bool IsOnline(Player player) => player.Sessions.Count > 0 || (player.IsSimulated && IsThere(player, Lookups.UnixNow));

    /// <summary>How long nothing happens.</summary>
    public TimeSpan UntilDue => TimeSpan.FromMilliseconds(Math.Max(0, due - Environment.TickCount64));

    /// <summary>Does what is due in the guilds of those who are here, and in the cast's own ones that somebody wishes to join.</summary>
    public void Work()
    {
        if (Environment.TickCount64 < due) return;
        due = Environment.TickCount64 + Pause;
        var visited = world.Players.Where(static player => player.Sessions.Count > 0)
            .Select(static player => Guilds.Of(player.Account)).OfType<Guild>().Distinct().ToList();
        foreach (var guild in visited)
            world.Do(() => Live(guild));
        foreach (var guild in GuildSeed.All(world).Except(visited).ToList())
            if (new GuildTalk(world, guild).All<CGuildRequest>().Count > 0) world.Do(() => Decide(guild));
    }

    /// <summary>Each has hours of his own. They move through the day, so who always plays at the same time meets all of them.</summary>
    private static bool IsThere(Player mate, long now) => (new KSRandom(mate.ID).Next(HoursRound) + (now / HalfHour)) % HoursRound < HoursThere;

    private void Live(Guild guild)
    {
        var (now, owner) = (Lookups.UnixNow, world.OwnerOf(guild));
        Decide(guild);
        var chest = new GuildChest(world, guild);
        chest.Refresh(now);
        chest.WinCrowns(now);
        var mates = world.Guilds.Members(guild).Where(static member => member.IsSimulated).ToList();
        var here = mates.FindAll(IsOnline);
        Play(guild, mates, now);
        if (here.Count > 1 && world.Guilds.Members(guild).Any(static member => member.Sessions.Count > 0)) Fight(guild, here, now);
        var last = owner.Secret(Category)?.getAttribute(Until).ToInt32() ?? now - FirstMinutes * Minute;
        if (last > now) last = now;
        if (now / Minute == last / Minute) return;
        for (var minute = (Math.Max(last, now - LongestPast) / Minute) + 1; minute <= now / Minute; minute++)
            Pass(guild, minute);
        world.Changes.Secret(owner, Category).setAttribute(Until, (int)now);
    }

    /// <summary>
    /// They join whoever waits, even if they have to come for it, and now and then open a room themselves. Where people are here
    /// too, those have the first choice.
    /// </summary>
    private void Play(Guild guild, List<Player> mates, long now)
    {
        var rooms = new GuildRooms(world, guild);
        var free = mates.Where(mate => !world.Matches.Invitations.IsBusy(mate) && world.Matches.With(mate) is null).ToList();
        if (free.Count == 0) return;
        rooms.Refresh();
        foreach (var room in rooms.Open.ToList())
        {
            var age = now - (long)(room.Date - DateTime.UnixEpoch).TotalSeconds;
            if (world.Find(room.RoomID) is not { } host) continue;
            var hasPeople = world.Guilds.Members(guild).Any(member => member != host && member.Sessions.Count > 0);
            if (host.IsSimulated && age >= RoomTime) rooms.Close(host.ID);
            else if (!host.IsSimulated && age >= (hasPeople ? TimeForPeople : JoinTime)) rooms.Join(free.MinBy(mate => Math.Abs(mate.Account.Trophy - host.Account.Trophy))!, host.ID);
        }
        free = free.FindAll(IsOnline);
        if (now / Minute % RoomEvery == 0 && now % Minute < JoinTime && free.Count > 0 && !rooms.Open.Any()) rooms.Begin(free[(int)(now / Minute % free.Count)], EGameType.NonMatchGame);
    }

    /// <summary>One match at a time, for those who like to look on.</summary>
    private void Fight(Guild guild, List<Player> here, long now)
    {
        var (match, ended) = fights.GetValueOrDefault(guild);
        // One may go on from before the last restart.
        match ??= here.Select(world.Matches.With).FirstOrDefault(static known => known is { HasPeople: false });
        if (match is { IsOver: false }) return;
        if (match is not null) (match, ended) = (null, now);
        var free = here.Where(mate => world.Matches.With(mate) is null).OrderBy(static mate => mate.Account.Trophy).ToList();
        if (free.Count > 1 && now - ended >= FightPause)
        {
            var first = (int)(now / FightPause % (free.Count - 1));
            match = world.Matches.Begin(MatchType.NormalGame, [free[first], free[first + 1]]);
        }
        fights[guild] = (match, ended);
    }

    /// <summary>One minute in the life of a guild.</summary>
    private void Pass(Guild guild, long minute)
    {
        var talk = new GuildTalk(world, guild);
        var mates = world.Guilds.Members(guild).Where(static member => member.IsSimulated).ToList();
        if (minute % MinutesBetweenFollowers == 0) Follow(guild, talk, mates.Count, minute);
        if (mates.Count == 0) return;
        foreach (var mate in mates)
        {
            Dates.PullBack(mate, Lookups.UnixNow);
            Donations.Refresh(mate.Account, Lookups.UnixNow);
        }
        // Members who are there come first, and among them the one whose turn it is.
        var turn = (int)(minute % mates.Count);
        List<Player> inTurn = [.. mates.Skip(turn), .. mates.Take(turn)];
        var here = inTurn.FindAll(mate => IsThere(mate, minute * Minute));
        mates = [.. here, .. inTurn.Except(here)];
        if (here.Count > 0) Welcome(talk, here[0], mates, minute);
        Give(guild, talk, mates);
        Ask(guild, talk, mates);
    }

    /// <summary>Each open request gets one copy.</summary>
    private void Give(Guild guild, GuildTalk talk, List<Player> mates)
    {
        var donations = new Donations(world);
        foreach (var asked in talk.All<CGuildChatDonate>().Where(static asked => asked.Number < asked.NumberMax))
            foreach (var mate in mates)
            {
                if (mate.Cards.FirstOrDefault(card => card.Template == asked.CardID) is not { } copy) continue;
                // They play when nobody looks.
                if (copy.Count < 1) copy.Count = 1;
                if (donations.Give(mate, guild, asked.AccID, copy, 1) == ErrorCode.SUCCEED) break;
            }
    }

    /// <summary>They ask for what a person can give.</summary>
    private void Ask(Guild guild, GuildTalk talk, List<Player> mates)
    {
        var open = talk.All<CGuildChatDonate>().FindAll(asked => asked.Number < asked.NumberMax && mates.Exists(mate => mate.ID == asked.AccID));
        // What nobody could help with for a day is asked no more.
        foreach (var old in open.FindAll(static asked => asked.Date < Lookups.UtcNow.AddDays(-1)))
        {
            talk.Remove(old);
            open.Remove(old);
        }
        if (open.Count >= OpenRequests) return;
        var wanted = world.Guilds.Members(guild).Where(static member => !member.IsSimulated)
            .SelectMany(static member => member.Cards).Where(static card => card.Count > 0).OrderByDescending(static card => card.Count)
            .Select(static card => card.Template).Distinct().Except(open.Select(static asked => asked.CardID)).ToList();
        var donations = new Donations(world);
        foreach (var template in wanted)
            foreach (var mate in mates)
                if (mate.Cards.FirstOrDefault(card => card.Template == template) is { } copy && donations.Ask(mate, guild, copy) == ErrorCode.SUCCEED) return;
    }

    private static void Welcome(GuildTalk talk, Player by, List<Player> mates, long minute)
    {
        var names = talk.All<CGuildSystem>()
            .Where(told => told.StringID == KSGlobalString.GUILD_TOLD_JOINED && (long)(told.Date - DateTime.UnixEpoch).TotalMinutes == minute - 1)
            .Select(static told => told.Args![0]).Except(mates.Select(static mate => mate.Account.PlayerName)).ToList();
        foreach (var name in names)
        {
            var said = string.Format(null, Lookups.Text(KSGlobalString.GUILD_MATE_WELCOME), name);
            talk.Add(new CGuildChatMsg { AccID = by.ID, Name = by.Account.PlayerName, Msg = said, Identity = (int)by.Account.GuildIdentity });
        }
    }

    /// <summary>Founders do not stay alone. Requests to come in wait for those before them: a friend's must be seen.</summary>
    private void Follow(Guild guild, GuildTalk talk, int mates, long minute)
    {
        var waiting = talk.All<CGuildRequest>().ConvertAll(asked => world.Find(asked.AccID)).FindAll(static player => player is { IsSimulated: true });
        if (waiting.Count >= OpenRequests || mates + waiting.Count >= MostFollowers || guild.AllowWay == EGuildAllowWay.DenyAllow || Guilds.IsFull(guild)
            || guild.Leader is not [var leader, ..] || world.Find(leader.ID) is not { IsSimulated: false }) return;
        var free = world.Cast.Players.Where(player =>
            Guilds.Of(player.Account) is null && player.Account.Trophy >= guild.TrophyMin && !waiting.Contains(player) && IsThere(player, minute * Minute)).ToList();
        if (free.Count == 0) return;
        var mate = free[(int)(minute / MinutesBetweenFollowers % free.Count)];
        if (guild.AllowWay == EGuildAllowWay.AutoAllow) world.Guilds.Enter(mate, guild);
        else talk.Add(new CGuildRequest { AccID = mate.ID, Name = mate.Account.PlayerName });
    }

    /// <summary>Officers of the cast let people in. Nobody waits for ever.</summary>
    private void Decide(Guild guild)
    {
        var since = Lookups.UtcNow.AddSeconds(-TimeToDecide);
        var talk = new GuildTalk(world, guild);
        talk.PullBack();
        foreach (var old in talk.All<CGuildRequest>().Where(static asked => asked.Date < Lookups.UtcNow.AddDays(-DaysToDecide)))
        {
            talk.Remove(old);
            if (world.Find(old.AccID) is { } applicant) world.Guilds.TurnDown(applicant, guild);
        }
        foreach (var asked in talk.All<CGuildRequest>().Where(asked => asked.Date <= since))
        {
            if (!world.Guilds.Members(guild).Any(static member => member is { IsSimulated: true, Account.GuildIdentity: <= EGuildIdentity.Officer })) return;
            talk.Remove(asked);
            if (world.Find(asked.AccID) is not { } applicant) continue;
            if (Guilds.IsFull(guild)) world.Guilds.TurnDown(applicant, guild);
            else if (Guilds.Of(applicant.Account) is null) world.Guilds.Accept(applicant, guild);
        }
    }
}
