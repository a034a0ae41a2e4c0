using AutoGen;
using Quorvex.Server;
using static Quorvex.KSGuildChatCenter;

namespace Server.Tests;

/// <summary>Two players and those who are always there.</summary>
public sealed class GuildTests(RunningServer server)
{
    private const int Everywhere = 40000001;

    private static int number;

    private static Guild Mine => Guild.Resolve(QXClient.Account!.BelongGuild![0].ID)!;

    [Fact]
    public void Two_players_live_in_a_guild()
    {
        using var client = Client.InLobby(server);
        using var mate = new GuildMate(server);
        Found(client, EGuildAllowWay.ManualAllow);
        Assert.Equal((0, EGuildIdentity.Leader, 1, client.Account.PlayerName), (client.Account.Gold, client.Account.GuildIdentity, Mine.MemberCount, Mine.LeaderName));

        // He asks, and is let in.
        var guild = Mine.ID;
        Assert.Equal(ErrorCode.ERROR_GULID_SENDREQUESTSUCCEED, mate.Ask(net => Up.NetGuildJoin.Send(net, 0, guild)));
        Assert.Equal(ErrorCode.ERROR_GULID_SENDALREADYSENDREQ, mate.Ask(net => Up.NetGuildJoin.Send(net, 0, guild)));
        Assert.Single(Chat<CGuildRequest>(client), asked => asked.AccID == mate.ID); // simulated players ask, too
        client.Succeed(QXClient.AllowJoinGuild(mate.ID, true));
        Assert.Equal(2, Mine.MemberCount);
        Assert.Equal(ErrorCode.SUCCEED, mate.Poll());
        Assert.Contains("1500430075", mate.Banners.Single(), StringComparison.Ordinal);
        Assert.Equal(Mine.Name, mate.Guild!.Name);

        // What one says the other reads, under his own name.
        Assert.Equal(ErrorCode.SUCCEED, mate.Ask(net => Up.NetGuildChat.Send(net, 0, EGuildChatOperation.Say, """{"T":0,"A":1,"N":"Boss","M":"hi {0} <b>","RO":1}""")));
        var said = Chat<CGuildChatMsg>(client).Single(said => said.AccID == mate.ID);
        Assert.Equal(("hi {0} <b>", (int)EGuildIdentity.Trainee), (said.Msg, said.Identity));

        // Each change reaches everybody's next sync.
        client.Succeed(QXClient.GuildChangeFlag("GF_3", "GB_7"));
        client.Succeed(QXClient.GuildChangeRole(mate.ID, EGuildIdentity.Officer));
        mate.Poll();
        Assert.Equal(("GF_3", mate.ID), (mate.Guild!.Icon, mate.Guild.Officer![0].ID));

        client.Succeed(QXClient.DropGuild(client.Account.ID.ID));
        Assert.Empty(client.Account.BelongGuild!);
        mate.Poll();
        Assert.Equal(mate.ID, mate.Guild!.Leader![0].ID);
        Assert.Equal(ErrorCode.SUCCEED, mate.Ask(net => Up.NetGuildDrop.Send(net, 0, new(Account.Category, mate.ID))));
        Assert.Equal(ErrorCode.ERROR_INVALID_PARAMS, client.Wait(QXClient.QueryGuildInfo(guild.ID)));
    }

    [Fact]
    public void Whoever_is_turned_down_hears_of_it()
    {
        using var client = Client.InLobby(server);
        using var mate = new GuildMate(server);
        Found(client, EGuildAllowWay.ManualAllow);
        Assert.Equal(ErrorCode.ERROR_GULID_SENDREQUESTSUCCEED, mate.Ask(net => Up.NetGuildJoin.Send(net, 0, Mine.ID)));
        client.Succeed(QXClient.AllowJoinGuild(mate.ID, false));
        mate.Poll();
        Assert.Contains($"{KSGlobalString.GUILD_TOLD_REFUSED}", mate.Banners.Single(), StringComparison.Ordinal);

        // A player who is away finds it in his mail.
        client.Succeed(QXClient.DropGuild(client.Account.ID.ID));
        Assert.Equal(ErrorCode.SUCCEED, mate.Ask(static net => Up.NetGuildCreate.Send(net, 0, $"Moths {++number}", "GF_1", "GB_1", "", EGuildAllowWay.ManualAllow, 0, Everywhere)));
        client.Succeed(QXClient.JoinGuild(mate.Guild!.SerialNumber));
        var me = client.Account.ID;
        server.Kill(static _ => { });
        Assert.Equal(ErrorCode.SUCCEED, mate.Ask(net => Up.NetAllowJoinGuild.Send(net, 0, me, false)));
        client.LogInAgain();
        var mail = QXClient.MailList(0, 1, false);
        client.Succeed(mail);
        Assert.Equal($"{KSGlobalString.MAIL_GUILD_REFUSED}", mail.data!.Contents.Single().Title);
    }

    [Fact]
    public void A_clock_that_was_ahead_silences_nobody()
    {
        var now = server.Time.Offset;
        server.Time.Offset += TimeSpan.FromHours(2);
        using var client = Client.InLobby(server);
        Found(client, EGuildAllowWay.DenyAllow);
        client.Succeed(QXClient.GuildChat(EGuildChatOperation.Say, "tomorrow"));
        server.Time.Offset = now;
        Later(client, 0, () => client.Wait(QXClient.GuildChat(EGuildChatOperation.Say, "today")) == ErrorCode.SUCCEED);
        Assert.Equal(["tomorrow", "today"], Chat<CGuildChatMsg>(client).Select(static said => said.Msg));
        Assert.All(Chat<CGuildChatBase>(client), static said => Assert.True(said.Date < Lookups.UtcNow.AddMinutes(1)));
    }

    [Fact]
    public void Members_give_each_other_cards()
    {
        using var client = Client.InLobby(server);
        using var mate = new GuildMate(server);
        Meet(client, mate);
        // Free chests bring copies to give away, sooner or later.
        CardEntity? spare;
        while ((spare = client.Account.CardBackpack!.Select(id => CardEntity.Resolve(id.ID)!)
            .FirstOrDefault(card => Card.Resolve(card.Template)!.Rarity == 1 && card.Count > 1 && mate.Holds(card.Template))) is null)
        {
            client.Succeed(QXClient.UnlockChest(0, EChestUnlockMode.DailyFreeOpen));
            server.Time.Offset += TimeSpan.FromDays(1);
        }
        var own = spare;
        Assert.Equal(ErrorCode.SUCCEED, mate.Ask(net => Up.NetGuildDonateRequest.Send(net, mate.CopyOf(own.Template))));
        Assert.Equal(ErrorCode.ERROR_OUT_OF_DATE, mate.Ask(net => Up.NetGuildDonateRequest.Send(net, mate.CopyOf(own.Template))));

        var (copies, gold) = (own.Count, client.Account.Gold);
        Assert.Equal(ErrorCode.ERROR_INVALID_PARAMS, client.Wait(QXClient.GuildDonate(mate.ID, own.SerialNumber, -1)));
        client.Succeed(QXClient.GuildDonate(mate.ID, own.SerialNumber, 1));
        // More than the limit gives what is left of it.
        client.Succeed(QXClient.GuildDonate(mate.ID, own.SerialNumber, 100));
        Assert.Equal(own.Count > 0 ? ErrorCode.ERROR_GUILD_DONATE_SCORE_NOT_ENOUGH : ErrorCode.ERROR_GUILD_DONATE_CARD_NOT_ENOUGH, client.Wait(QXClient.GuildDonate(mate.ID, own.SerialNumber, 1)));
        Assert.Equal((copies - 2, gold + 10, 2), (own.Count, client.Account.Gold, client.Account.GuildWeekDonaciones));
        Assert.Equal(2, Chat<CGuildChatDonate>(client).Single(asked => asked.AccID == mate.ID).Record![client.Account.ID.ID]);

        Assert.Equal(ErrorCode.SUCCEED, mate.Ask(static net => Up.NetGuildDonateReceive.Send(net)));
        Assert.Equal([(own.Template, 1), (own.Template, 1)], mate.Gifts.Select(gift => (gift.CardID, gift.Number)));
        Assert.Equal(2, mate.Banners.Count(static banner => banner.Contains($"{KSGlobalString.GUILD_DONATE_RECEIVE}", StringComparison.Ordinal)));
        mate.Gifts.Clear();
        Assert.Equal(ErrorCode.SUCCEED, mate.Ask(static net => Up.NetGuildDonateReceive.Send(net)));
        Assert.Empty(mate.Gifts);
    }

    [Fact]
    public void Nobody_acts_above_his_rank_or_outside_his_guild()
    {
        using var client = Client.InLobby(server);
        using var stranger = new GuildMate(server);
        using var member = new GuildMate(server);
        using var newcomer = new GuildMate(server);
        Meet(client, member);
        Assert.Equal(ErrorCode.SUCCEED, stranger.Ask(net => Up.NetGuildCreate.Send(net, 0, $"Others {++number}", "GF_1", "GB_1", "", EGuildAllowWay.ManualAllow, 0, Everywhere)));
        Assert.Equal(ErrorCode.ERROR_GULID_SENDREQUESTSUCCEED, newcomer.Ask(net => Up.NetGuildJoin.Send(net, 0, stranger.Guild!.ID)));
        Assert.Equal(ErrorCode.SUCCEED, stranger.Ask(static net => Up.NetGuildChangeAllowWay.Send(net, 0, EGuildAllowWay.DenyAllow)));
        var card = client.Account.CardBackpack!.Select(id => CardEntity.Resolve(id.ID)!).First(own => Card.Resolve(own.Template)!.Rarity == 1 && stranger.Holds(own.Template));
        Assert.Equal(ErrorCode.SUCCEED, stranger.Ask(net => Up.NetGuildDonateRequest.Send(net, stranger.CopyOf(card.Template))));
        Assert.Equal(ErrorCode.SUCCEED, stranger.Ask(static net => Up.NetGuildMatchInvite.Send(net, KSGameConfigDataCenter.GConfig.ABVersion, EGameType.NonMatchGame)));
        client.Succeed(QXClient.GuildChangeAllowWay(EGuildAllowWay.DenyAllow)); // or simulated players would ask to come in meanwhile
        CoreID leader = client.Account.ID, other = new(Account.Category, stranger.ID);
        var before = State();

        foreach (var (expected, request) in new (ErrorCode, Action<NetworkDefinition>)[]
        {
            (ErrorCode.ERROR_UNAUTHORIZED, net => Up.NetGuildDrop.Send(net, 0, leader)),
            (ErrorCode.ERROR_UNAUTHORIZED, net => Up.NetGuildChangeRole.Send(net, 0, leader, EGuildIdentity.Trainee)),
            (ErrorCode.ERROR_UNAUTHORIZED, net => Up.NetAllowJoinGuild.Send(net, 0, other, true)),
            (ErrorCode.ERROR_UNAUTHORIZED, static net => Up.NetGuildChangeAllowWay.Send(net, 0, EGuildAllowWay.DenyAllow)),
            (ErrorCode.ERROR_UNAUTHORIZED, static net => Up.NetGuildChangeFlag.Send(net, 0, "GF_2", "GB_2")),
            (ErrorCode.ERROR_UNAUTHORIZED, static net => Up.NetGuildChangeDesc.Send(net, 0, "ours")),
            (ErrorCode.ERROR_UNAUTHORIZED, static net => Up.NetGuildChangeTrophyMin.Send(net, 0, 500)),
            (ErrorCode.ERROR_UNAUTHORIZED, static net => Up.NetGuildChangeLocation.Send(net, 0, Everywhere + 1)),
            (ErrorCode.ERROR_GUILD_ALREADY_JOINOTHER, net => Up.NetGuildJoin.Send(net, 0, Mine.ID)),
            (ErrorCode.ERROR_INVALID_PARAMS, net => Up.NetGuildDonate.Send(net, stranger.ID, 0, 1)),
            (ErrorCode.ERROR_NOT_QUALIFIED, static net => Up.NetGuildChestReceive.Send(net)),
            (ErrorCode.ERROR_INVALID_PARAMS, static net => Up.NetGuildShare.Send(net, -1)),
            (ErrorCode.ERROR_INVALID_PARAMS, static net => Up.NetGuildChat.Send(net, 0, EGuildChatOperation.Say, "no text")),
            (ErrorCode.ERROR_INVALID_PARAMS, static net => Up.NetGuildChat.Send(net, 0, EGuildChatOperation.Say, $$"""{"M":"{{new string('a', 201)}}"}""")),
        })
            Assert.Equal(expected, member.Ask(request));
        foreach (var (expected, request) in new (ErrorCode, Func<NetAsyncOperation>)[]
        {
            (ErrorCode.ERROR_INVALID_PARAMS, () => QXClient.DropGuild(stranger.ID)),
            (ErrorCode.ERROR_INVALID_PARAMS, () => QXClient.GuildChangeRole(stranger.ID, EGuildIdentity.Officer)),
            (ErrorCode.ERROR_INVALID_PARAMS, () => QXClient.AllowJoinGuild(stranger.ID, true)),
            (ErrorCode.ERROR_INVALID_PARAMS, () => QXClient.AllowJoinGuild(newcomer.ID, true)),
            (ErrorCode.ERROR_INVALID_PARAMS, () => QXClient.AllowJoinGuild(newcomer.ID, false)),
            (ErrorCode.ERROR_UNAUTHORIZED, () => QXClient.GuildDonate(stranger.ID, card.SerialNumber, 1)),
            (ErrorCode.ERROR_INVALID_PARAMS, () => QXClient.GuildDonate(stranger.ID, card.SerialNumber, -1)),
            (ErrorCode.ERROR_INVALID_PARAMS, () => QXClient.GuildDonateRequest(stranger.CopyOf(card.Template))),
            (ErrorCode.ERROR_UNAUTHORIZED, () => QXClient.GuildMatchInviteJoin(stranger.ID)),
            (ErrorCode.ERROR_INVALID_PARAMS, static () => QXClient.GuildChangeFlag("marks/moon", "GB_1")),
            (ErrorCode.ERROR_INVALID_PARAMS, static () => QXClient.GuildChangeTrophyMin(-1)),
            (ErrorCode.ERROR_INVALID_PARAMS, static () => QXClient.GuildChangeLocation(1)),
            (ErrorCode.ERROR_INVALID_PARAMS, static () => QXClient.GuildChangeDesc(new string('a', 201))),
            (ErrorCode.ERROR_INVALID_PARAMS, static () => QXClient.GuildChangeAllowWay((EGuildAllowWay)7)),
        })
            Assert.Equal(expected, client.Wait(request()));
        Assert.Equal(before, State());

        string State()
        {
            client.Succeed(QXClient.QueryGuildInfo(Mine.SerialNumber));
            stranger.Poll();
            return string.Join('\n', [$"{Mine}", $"{card}", $"{client.Account.Gold}", $"{stranger.Guild}", .. stranger.Chat.Select(ToJsonString)]);
        }
    }

    [Fact]
    public void Members_meet_for_a_match_and_show_it()
    {
        using var client = Client.InLobby(server);
        using var mate = new GuildMate(server);
        var version = KSGameConfigDataCenter.GConfig.ABVersion;
        Meet(client, mate);
        Assert.Equal(ErrorCode.ERROR_UNAUTHORIZED, mate.Ask(net => Up.NetGuildMatchInviteJoin.Send(net, version, client.Account.ID.ID)));
        client.Succeed(QXClient.GuildMatchInvite(EGameType.NonMatchGame));
        Assert.Equal(ErrorCode.ERROR_UNAUTHORIZED, client.Wait(QXClient.GuildMatchInviteJoin(client.Account.ID.ID)));
        client.Succeed(QXClient.GuildMatchInviteCancel());
        Assert.Empty(Chat<CGuildMatchInvite>(client));

        client.Succeed(QXClient.GuildMatchInvite(EGameType.NonMatchGame));
        Assert.Equal(client.Account.PlayerName, Chat<CGuildMatchInvite>(client).Single().MemberInfo![client.Account.ID.ID].Name);
        Assert.Equal(ErrorCode.SUCCEED, mate.Ask(net => Up.NetGuildMatchInviteJoin.Send(net, version, client.Account.ID.ID)));
        Assert.Single(mate.Banners, static banner => banner.Contains("\"9\"", StringComparison.Ordinal));
        mate.BeCalled();
        mate.Poll();
        Assert.Equal([mate.ID, client.Account.ID.ID], mate.Chat.OfType<CGuildLive>().Single().MemberInfo!.SelectMany(static side => side.Keys).Order());
        Assert.Empty(mate.Chat.OfType<CGuildMatchInvite>());

        // Nobody can watch a match that does not go on.
        var match = mate.Chat.OfType<CGuildLive>().Single().MatchID;
        server.Kill(file =>
        {
            using var storage = new Storage(file);
            storage.Drop(0, new(GameRecord.Category, match));
        });
        mate.Poll();
        Assert.Empty(mate.Chat.OfType<CGuildLive>());
    }

    [Fact]
    public void Alone_one_finds_company()
    {
        using var client = Client.InLobby(server);
        var found = QXClient.QueryRecommendGuilds();
        client.Succeed(found);
        Assert.All(found.data!.Where(guild => guild.View.Name is "Kite Club" or "Clockwork Choir"), guild => Assert.InRange(guild.View.MemCount, 5, 30));
        var search = QXClient.SearchGuild("WORK c");
        client.Succeed(search);
        var choir = search.data!.Single().View;
        client.Succeed(QXClient.JoinGuild(choir.GuildID));
        client.Succeed(QXClient.UnlockChest(0, EChestUnlockMode.DailyFreeOpen));

        // They let him in, greet him, ask for what he has and give what he lacks.
        Later(client, 30, () => client.Account.BelongGuild is [_, ..]);
        Assert.Equal(choir.GuildID, Mine.SerialNumber);
        var wanted = client.Account.CardBackpack!.First(id => Card.Resolve(CardEntity.Resolve(id.ID)!.Template)!.Rarity == 1);
        client.Succeed(QXClient.GuildDonateRequest(wanted.ID));
        Later(client, 120, () => Chat<CGuildChatDonate>(client) is var asked && asked.Exists(one => one.AccID == client.Account.ID.ID && one.Number > 0)
            && asked.Exists(one => one.AccID != client.Account.ID.ID));
        Assert.Contains(Chat<CGuildChatMsg>(client), said => said.Msg!.Contains(client.Account.PlayerName, StringComparison.Ordinal));
        var gifts = QXClient.GuildDonateReceive();
        client.Succeed(gifts);
        Assert.NotEmpty(gifts.data!);

        // Somebody always has time to play.
        client.Succeed(QXClient.GuildMatchInvite(EGameType.NonMatchGame));
        Later(client, 10, () => !Chat<CGuildMatchInvite>(client).Exists(room => room.RoomID == client.Account.ID.ID));
    }

    [Fact]
    public void A_weekend_fills_the_chest()
    {
        using var client = Client.InLobby(server);
        Found(client, EGuildAllowWay.DenyAllow);
        Go(DayOfWeek.Thursday);
        Assert.Equal(UIGuildChest.ChestPhase.Coming, Phase());
        Go(DayOfWeek.Friday);
        Later(client, 0, static () => Phase() == UIGuildChest.ChestPhase.Running);
        Assert.Equal(ErrorCode.ERROR_NOT_QUALIFIED, client.Wait(QXClient.GuildChestReceive()));

        // He has filled the first level alone.
        server.Kill(file =>
        {
            (Mine.ChestRecord, Mine.ChestLevel, Mine.ChestCount) = ($$"""{"{{client.Account.ID.ID}}":[12,0]}""", 1, 2);
            using var storage = new Storage(file);
            storage.Put(Mine.SerialNumber, Mine.ID, storage.Pack(Mine));
        });
        client.LogInAgain();
        Go(DayOfWeek.Monday);
        Later(client, 0, static () => Phase() == UIGuildChest.ChestPhase.Reward);
        var gold = client.Account.Gold;
        client.Succeed(QXClient.GuildChestReceive());
        Assert.True(client.Account.Gold > gold);
        Assert.Equal(ErrorCode.ERROR_NOT_QUALIFIED, client.Wait(QXClient.GuildChestReceive()));
        Assert.Equal(UIGuildChest.ChestPhase.None, Phase());

        void Go(DayOfWeek day) => server.Time.Offset += TimeSpan.FromDays(((int)day - (int)Lookups.UtcNow.DayOfWeek + 7) % 7);

        static UIGuildChest.ChestPhase Phase() => UIGuildChest.PhaseOf(Mine, QXClient.Account!.ID.ID, Lookups.UtcNow, TimeSpan.FromDays(1)).Phase;
    }

    /// <summary>What has filled the chest of one guild does not fill that of the next. One that still waits comes as a letter.</summary>
    [Fact]
    public void The_chest_is_for_those_who_stay()
    {
        using var client = Client.InLobby(server);
        using var mate = new GuildMate(server);
        Meet(client, mate);
        var me = client.Account.ID.ID;
        server.Time.Offset += TimeSpan.FromDays(((int)DayOfWeek.Friday - (int)Lookups.UtcNow.DayOfWeek + 7) % 7);
        Later(client, 0, static () => KSGuildChestDataCenter.GetCurrentRun() is not null);
        Chat<CGuildChatBase>(client);
        client.Succeed(QXClient.QueryGuildInfo(Mine.SerialNumber));
        server.Kill(file =>
        {
            (Mine.ChestRecord, Mine.ChestLevel, Mine.ChestCount) = ($$"""{"{{me}}":[12,3],"{{mate.ID}}":[12,0]}""", 1, 2);
            using var storage = new Storage(file);
            storage.Put(Mine.SerialNumber, Mine.ID, storage.Pack(Mine));
        });
        client.LogInAgain();
        var guild = Mine.ID;
        Assert.Equal(ErrorCode.SUCCEED, mate.Ask(net => Up.NetGuildDrop.Send(net, 0, new(Account.Category, mate.ID))));
        Assert.Equal(ErrorCode.ERROR_GULID_SENDREQUESTSUCCEED, mate.Ask(net => Up.NetGuildJoin.Send(net, 0, guild)));
        client.Succeed(QXClient.AllowJoinGuild(mate.ID, true));
        server.Time.Offset += TimeSpan.FromDays(3);
        client.Succeed(QXClient.QueryGuildInfo(Mine.SerialNumber));
        Assert.Equal($$"""{"{{me}}":[12,1]}""", Mine.ChestRecord);
        var mail = QXClient.MailList(0, 1, false);
        client.Succeed(mail);
        Assert.Equal($"{KSGlobalString.MAIL_GUILD_CHEST}", mail.data!.Contents.Single().Title);
    }

    [Fact]
    public void A_leader_leaves_his_guild_to_a_person()
    {
        using var client = Client.InLobby(server);
        using var mate = new GuildMate(server);
        Meet(client, mate);
        client.Succeed(QXClient.GuildChangeAllowWay(EGuildAllowWay.AutoAllow));
        Later(client, 600, static () => Mine.MemberCount > 2);
        client.Succeed(QXClient.GuildChangeRole(Mine.Trainee!.First(id => id.ID != mate.ID).ID, EGuildIdentity.CoLeader));
        client.Succeed(QXClient.DropGuild(client.Account.ID.ID));
        mate.Poll();
        Assert.Equal(mate.ID, mate.Guild!.Leader!.Single().ID);
        Assert.Single(mate.Chat.OfType<CGuildSystem>(), static told => told.StringID == KSGlobalString.GUILD_TOLD_LEADS);
    }

    [Fact]
    public void Two_with_the_same_wish_meet()
    {
        using var client = Client.InLobby(server);
        using var mate = new GuildMate(server);
        Meet(client, mate);
        client.Succeed(QXClient.GuildMatchInvite(EGameType.NonMatchGame));
        Assert.Equal(ErrorCode.SUCCEED, mate.Ask(static net => Up.NetGuildMatchInvite.Send(net, KSGameConfigDataCenter.GConfig.ABVersion, EGameType.NonMatchGame)));
        mate.BeCalled();
        Assert.Empty(Chat<CGuildMatchInvite>(client));
    }

    private void Found(Client client, EGuildAllowWay rule) => client.Succeed(QXClient.CreateGuild($"Moths {++number}", "GF_1", "GB_1", "All welcome", rule, 0, Everywhere));

    /// <summary>A guild of these two. Where everybody may come in, simulated mates do so at any moment, and give and play.</summary>
    private void Meet(Client client, GuildMate mate)
    {
        Found(client, EGuildAllowWay.ManualAllow);
        Assert.Equal(ErrorCode.ERROR_GULID_SENDREQUESTSUCCEED, mate.Ask(net => Up.NetGuildJoin.Send(net, 0, Mine.ID)));
        client.Succeed(QXClient.AllowJoinGuild(mate.ID, true));
    }

    private static List<T> Chat<T>(Client client) where T : CGuildChatBase
    {
        var ask = QXClient.GuildChat(EGuildChatOperation.Query, "");
        client.Succeed(ask);
        return [.. ask.data!.OfType<T>()];
    }

    /// <summary>Moves the clock, and waits until something has come of it.</summary>
    private void Later(Client client, int seconds, Func<bool> condition)
    {
        server.Time.Offset += TimeSpan.FromSeconds(seconds);
        var next = 0L;
        client.Until(() =>
        {
            if (Environment.TickCount64 < next) return false;
            next = Environment.TickCount64 + 500;
            client.Succeed(QXClient.GetPlayerUpdateInfo());
            return condition();
        });
    }
}
