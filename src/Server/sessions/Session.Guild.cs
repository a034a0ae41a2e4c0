using AutoGen;

namespace Quorvex.Server;

/// <summary>Guilds and their members. Whatever number a request names, it is looked up in the player's own guild.</summary>
public sealed partial class Session
{
    private const int MostTrophies = 4000;

    private Guild? MyGuild => Guilds.Of(Me.Account);
    private EGuildIdentity MyRank => Me.Account.GuildIdentity;
    private bool Leads => MyRank == EGuildIdentity.Leader;
    private bool Decides => MyRank is EGuildIdentity.Leader or EGuildIdentity.CoLeader or EGuildIdentity.Officer;

    private void NetGuildCreate(int account, string name, string icon, string iconBack, string desc, EGuildAllowWay allowWay, int trophyMin, int locationID)
    {
        name = name.Trim();
        if (MyGuild is not null) Refuse(ErrorCode.ERROR_GUILD_ALREADY_JOINOTHER);
        else if (name.Length is < 1 or > KSGlobalDefine.MAX_NAME_LETTERS || !IsText(desc)
            || !IsMark(icon, iconBack) || !IsRule(allowWay) || !IsLeast(trophyMin) || !IsRegion(locationID)) Refuse(ErrorCode.ERROR_INVALID_PARAMS);
        else if (!PublicText.IsDecentName(name) || !PublicText.IsDecent(desc)) Refuse(ErrorCode.ERROR_GUILD_ACCESS_DENIED);
        else if (world.AllGuilds.Any(guild => string.Equals(guild.Name, name, StringComparison.OrdinalIgnoreCase))) Refuse(ErrorCode.ERROR_GUILD_NAME_REPEAT);
        else if (!Rewards.TryPayGold(Rules.GuildCreateCost)) Refuse(ErrorCode.ERROR_SHORT_OF_RESOURCE);
        else
        {
            var guild = world.Guilds.Found(name, desc, icon, iconBack, allowWay, trophyMin, locationID);
            world.Guilds.Enter(Me, guild, EGuildIdentity.Leader, KSGlobalString.GUILD_TOLD_FOUNDED);
            Down.NetGuildCreateAck.Send(Net, Me.ID, ErrorCode.SUCCEED, Sync());
        }
    }

    private void NetGuildJoin(int account, CoreID id)
    {
        if (MyGuild is not null) Refuse(ErrorCode.ERROR_GUILD_ALREADY_JOINOTHER);
        else if (world.FindGuild(id.ID) is not { } guild) Refuse(ErrorCode.ERROR_INVALID_PARAMS);
        else if (Me.Account.Trophy < guild.TrophyMin) Refuse(ErrorCode.ERROR_NOT_QUALIFIED);
        else if (guild.AllowWay == EGuildAllowWay.DenyAllow) Refuse(ErrorCode.ERROR_GUILD_ACCESS_DENIED);
        else if (RequestOf(guild, Me.ID) is not null) Refuse(ErrorCode.ERROR_GULID_SENDALREADYSENDREQ);
        else if (Guilds.IsFull(guild)) Refuse(ErrorCode.ERROR_GUILD_ARRIVE_MAX_MEMBER);
        else if (guild.AllowWay == EGuildAllowWay.ManualAllow)
        {
            new GuildTalk(world, guild).Add(new KSGuildChatCenter.CGuildRequest { AccID = Me.ID, Name = Me.Account.PlayerName });
            Refuse(ErrorCode.ERROR_GULID_SENDREQUESTSUCCEED);
        }
        else
        {
            world.Guilds.Enter(Me, guild);
            Down.NetGuildJoinAck.Send(Net, Me.ID, ErrorCode.SUCCEED, Sync());
        }
    }

    private void NetGuildDrop(int account, CoreID id)
    {
        if (MyGuild is not { } guild || (id.ID != Me.ID && !Decides)) Refuse(ErrorCode.ERROR_UNAUTHORIZED);
        else if (world.Guilds.Member(guild, id.ID) is not { } member) Refuse(ErrorCode.ERROR_INVALID_PARAMS);
        else if (member != Me && member.Account.GuildIdentity <= MyRank) Refuse(ErrorCode.ERROR_UNAUTHORIZED);
        else
        {
            world.Guilds.Leave(member, member == Me ? null : Me);
            Down.NetGuildDropAck.Send(Net, Me.ID, ErrorCode.SUCCEED, Sync());
        }
    }

    private void NetGuildChangeRole(int account, CoreID id, EGuildIdentity rank)
    {
        if (MyGuild is not { } guild || MyRank is not (EGuildIdentity.Leader or EGuildIdentity.CoLeader)) Refuse(ErrorCode.ERROR_UNAUTHORIZED);
        else if (world.Guilds.Member(guild, id.ID) is not { } member || !Guilds.IsRank(rank) || member == Me) Refuse(ErrorCode.ERROR_INVALID_PARAMS);
        else if (member.Account.GuildIdentity <= MyRank || (rank <= MyRank && !Leads)) Refuse(ErrorCode.ERROR_UNAUTHORIZED);
        else if (member.Account.GuildIdentity != rank && Guilds.IsTaken(guild, rank)) Refuse(ErrorCode.ERROR_GUILD_ARRIVE_MAX_JOBMEM);
        else
        {
            // There is one leader.
            if (rank == EGuildIdentity.Leader) Guilds.Move(Me, guild, EGuildIdentity.CoLeader);
            Guilds.Move(member, guild, rank);
            new GuildTalk(world, guild).Tell(KSGlobalString.GUILD_CHANGE_ROLL_1, Me.Account.PlayerName, member.Account.PlayerName, $"{(int)rank}");
            Down.NetGuildChangeRoleAck.Send(Net, Me.ID, 0, ErrorCode.SUCCEED, Sync());
        }
    }

    private void NetAllowJoinGuild(int account, CoreID id, bool isAccept)
    {
        if (MyGuild is not { } guild || !Decides) Refuse(ErrorCode.ERROR_UNAUTHORIZED);
        else if (RequestOf(guild, id.ID) is not { } asked || world.Find(id.ID) is not { } applicant) Refuse(ErrorCode.ERROR_INVALID_PARAMS);
        else if (isAccept && Guilds.IsFull(guild)) Refuse(ErrorCode.ERROR_GUILD_ARRIVE_MAX_MEMBER);
        else
        {
            new GuildTalk(world, guild).Remove(asked);
            if (isAccept && Guilds.Of(applicant.Account) is not null)
            {
                Refuse(ErrorCode.ERROR_GUILD_ALREADY_JOINOTHER);
                return;
            }
            if (isAccept) world.Guilds.Accept(applicant, guild);
            else world.Guilds.TurnDown(applicant, guild);
            Down.NetAllowJoinGuildAck.Send(Net, Me.ID, ErrorCode.SUCCEED, Sync());
        }
    }

    private void NetQueryRecommendGuilds(int account) =>
        Down.NetQueryRecommendGuildsAck.Send(Net, Me.ID, GuildViews(world.Guilds.For(Me.Account)), ErrorCode.SUCCEED, Sync());

    /// <summary>Players see a guild's number without its sign.</summary>
    private void NetSearchGuild(int account, string name)
    {
        name = name.Trim();
        if (name.Length is < 1 or > KSGlobalDefine.MAX_NAME_LETTERS) Refuse(ErrorCode.ERROR_INVALID_PARAMS);
        else Down.NetSearchGuildAck.Send(Net, Me.ID, GuildViews(world.Guilds.For(Me.Account)
            .Where(guild => guild.Name.Contains(name, StringComparison.OrdinalIgnoreCase) || name == $"{-guild.SerialNumber}")), ErrorCode.SUCCEED, Sync());
    }

    private void NetQueryGuildInfo(int account, CoreID id)
    {
        if (world.FindGuild(id.ID) is not { } guild)
        {
            Refuse(ErrorCode.ERROR_INVALID_PARAMS);
            return;
        }
        var chest = new GuildChest(world, guild);
        chest.Refresh(Now);
        chest.WinCrowns(Now);
        var members = world.Guilds.Members(guild).ToList();
        members.ForEach(member => Donations.Refresh(member.Account, Now));
        Down.NetQueryGuildInfoAck.Send(Net, Me.ID, new()
        {
            DetailView = Detail(guild, members.Sum(Donations.ThisWeek)),
            UsersView = members.ConvertAll(static member => new GuildUserView
            {
                PlayerID = member.ID,
                PlayerName = member.Account.PlayerName,
                GuildIdentity = member.Account.GuildIdentity,
                GuildWeekDonaciones = Donations.ThisWeek(member),
                Trophy = member.Account.Trophy,
            }),
        }, ErrorCode.SUCCEED, Sync());
    }

    private void NetGuildChangeAllowWay(int account, EGuildAllowWay allowWay) =>
        Change(Down.NetGuildChangeAllowWayAck, IsRule(allowWay), guild => guild.AllowWay = allowWay);

    private void NetGuildChangeFlag(int account, string icon, string iconBack) =>
        Change(Down.NetGuildChangeFlagAck, IsMark(icon, iconBack), guild => (guild.Icon, guild.IconBackground) = (icon, iconBack));

    private void NetGuildChangeTrophyMin(int account, int trophyMin) =>
        Change(Down.NetGuildChangeTrophyMinAck, IsLeast(trophyMin), guild => guild.TrophyMin = trophyMin);

    private void NetGuildChangeLocation(int account, int location) =>
        Change(Down.NetGuildChangeLocationAck, IsRegion(location), guild => guild.Location = [new(GuildLocation.Category, location)]);

    private void NetGuildChangeDesc(int account, string desc)
    {
        if (Leads && IsText(desc) && !PublicText.IsDecent(desc)) Refuse(ErrorCode.ERROR_GUILD_ACCESS_DENIED);
        else Change(Down.NetGuildChangeDescAck, IsText(desc), guild => guild.Description = desc);
    }

    private static bool IsText(string text) => text.Length <= KSGlobalDefine.MAX_TEXT_LETTERS;
    private static bool IsRule(EGuildAllowWay rule) => rule is EGuildAllowWay.AutoAllow or EGuildAllowWay.ManualAllow or EGuildAllowWay.DenyAllow;
    private static bool IsLeast(int trophies) => trophies is >= 0 and <= MostTrophies;
    private static bool IsRegion(int location) => GuildLocation.Resolve(location) is not null;

    private static bool IsMark(string picture, string ground) =>
        Enumerable.Range(1, KSGuildCenter.Marks).Any(number => KSGuildCenter.Picture(number) == picture)
        && Enumerable.Range(1, KSGuildCenter.Marks).Any(number => KSGuildCenter.Ground(number) == ground);

    private KSGuildChatCenter.CGuildRequest? RequestOf(Guild guild, int account) =>
        new GuildTalk(world, guild).All<KSGuildChatCenter.CGuildRequest>().Find(asked => asked.AccID == account);

    /// <summary>What the leader alone decides.</summary>
    private void Change(Op<int, ErrorCode, MultiCoreObjectProxySync> answer, bool isValid, Action<Guild> change)
    {
        if (MyGuild is not { } guild || !Leads) Refuse(ErrorCode.ERROR_UNAUTHORIZED);
        else if (!isValid) Refuse(ErrorCode.ERROR_INVALID_PARAMS);
        else
        {
            change(guild);
            answer.Send(Net, Me.ID, ErrorCode.SUCCEED, Sync());
        }
    }

    private static List<KSGuildView> GuildViews(IEnumerable<Guild> guilds) => [.. guilds.Take(Rules.MaxRecommendedGuild).Select(static guild => new KSGuildView
    {
        View = new()
        {
            GuildID = guild.SerialNumber,
            Name = guild.Name,
            Icon = guild.Icon,
            IconBackground = guild.IconBackground,
            MemCount = guild.MemberCount,
            MemLimit = guild.MaxMember,
            Trophy = guild.Trophy,
        },
    })];

    private static GuildDetailView Detail(Guild guild, int gifts) => new()
    {
        GuildID = guild.SerialNumber,
        Name = guild.Name,
        Description = guild.Description,
        Icon = guild.Icon,
        IconBackground = guild.IconBackground,
        MemCount = guild.MemberCount,
        MemLimit = guild.MaxMember,
        Trophy = guild.Trophy,
        TrophyMin = guild.TrophyMin,
        AllowWay = guild.AllowWay,
        Location = guild.Location,
        WeekDonaciones = gifts,
        ChestConfig = guild.ChestConfig,
        ChestLevel = guild.ChestLevel,
        ChestCount = guild.ChestCount,
        ChestDueDate = guild.ChestDueDate,
        ChestFinished = guild.ChestFinished,
        ChestRecord = guild.ChestRecord,
    };
}
