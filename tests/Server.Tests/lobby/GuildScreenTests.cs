using System.Numerics;
using AutoGen;
using MatchType = Quorvex.MatchType;
using static Quorvex.KSGuildChatCenter;

namespace Server.Tests;

/// <summary>The guild's chat, as a player sees it.</summary>
public sealed class GuildScreenTests(RunningServer server)
{
    private const int Everywhere = 40000001;

    [Fact]
    public void Whatever_stands_in_a_message_the_next_one_is_shown()
    {
        using var gamer = new Gamer(server);
        gamer.Client.Succeed(QXClient.CreateGuild("Tin Owls", "GF_1", "GB_1", "", EGuildAllowWay.DenyAllow, 0, Everywhere));
        UILobby.Instance!.GotoPage(UIGuild.Instance!);
        // It asks the server no more once it has got its first answer.
        gamer.Client.Until(static () => UIGuild.Instance!.ChatUI.Node.GetBelow<UIGuildChatBase>() is not null);
        UIGuild.Instance!.ChatUI.OnPageLeave();
        using var complaints = new Complaints(LogLevel.Error);
        var (many, card) = (new string('W', 100_000), Card.Resolve(QXClient.Account!.CardBackpack!.Select(static id => CardEntity.Resolve(id.ID)!).First().Template)!.SerialNumber);
        CGuildChatBase[] odd =
        [
            new CGuildChatMsg { Name = many, Msg = many, Identity = int.MaxValue },
            new CGuildChatMsg { Name = "<b>{0}</b><link=x>", Msg = "<color=#12><sprite=none>{9}", Identity = -1 },
            new CGuildSystem { StringID = int.MaxValue, Args = ["<b>", many] },
            new CGuildSystem { StringID = KSGlobalString.GUILD_CHANGE_ROLL_1, Args = ["{2}"] },
            new CGuildSystem { StringID = KSGlobalString.GUILD_CHANGE_ROLL_1, Args = ["a", "b", "99999999999"], SubType = (EGuildSystemType)99 },
            new CGuildChatDonate { Name = "", CardID = int.MinValue, Record = [] },
            new CGuildChatDonate { Name = many, CardID = card, Number = int.MinValue, NumberMax = int.MaxValue, Record = [] },
            new CGuildRequest { Name = many },
            new CGuildMatchInvite { RoomID = -9, MemberInfo = [] },
            new CGuildMatchInvite { RoomID = -9, GameType = EGameType.NormalGame2v2, MemberInfo = new() { [-9] = new() { Name = many, Race = 77, Cards = [.. Enumerable.Repeat(int.MaxValue, 99)] } } },
            new CGuildLive { MatchID = int.MinValue, MemberInfo = [] },
            new CGuildShare { SubType = EGuildShareType.Review, Name = "{0}", MemberInfo = [.. Enumerable.Repeat(Enumerable.Range(1, 9).ToDictionary(static i => i, _ => new CGuildLiveAndShareInfo { PlayerName = many, GuildIcon = "no" }), 9)] },
        ];
        var date = DateTime.UnixEpoch;
        foreach (var message in odd)
        {
            var good = new CGuildChatMsg { Name = "Ann", Msg = $"after {message.GetType().Name}", Identity = 5 };
            message.Date = date = date.AddSeconds(1);
            good.Date = date = date.AddSeconds(1);
            UIGuild.Instance!.ChatUI.RefreshList([message, good], forceScrollDown: true);
            var start = Environment.CpuUsage.TotalTime;
            gamer.Rest();
            Assert.Contains(UIGuild.Instance.ChatUI.Node.GetAllBelow<Label>(), label => label.Text == good.Msg && label.Node.IsActive);
            Assert.True((Environment.CpuUsage.TotalTime - start).TotalSeconds < 5, good.Msg);
        }
        Assert.Null(complaints.First);
    }

    [Theory]
    [InlineData(true, KSGlobalString.MAIL_GUILD_DISMISSED)]
    [InlineData(false, KSGlobalString.MAIL_GUILD_REFUSED)]
    public void Whoever_fights_meanwhile_reads_it_in_his_mail(bool isMember, int letter)
    {
        using var gamer = new Gamer(server);
        using var mate = new GuildMate(server);
        Assert.Equal(ErrorCode.SUCCEED, mate.Ask(net => Up.NetGuildCreate.Send(net, 0, $"Busy {mate.ID}", "GF_1", "GB_1", "", EGuildAllowWay.ManualAllow, 0, Everywhere)));
        gamer.Client.Succeed(QXClient.JoinGuild(mate.Guild!.SerialNumber));
        var me = QXClient.Account!.ID;
        if (isMember) Assert.Equal(ErrorCode.SUCCEED, mate.Ask(net => Up.NetAllowJoinGuild.Send(net, 0, me, true)));
        gamer.Play(MatchType.NormalGame);
        Assert.Equal(ErrorCode.SUCCEED, mate.Ask(net =>
        {
            if (isMember) Up.NetGuildDrop.Send(net, 0, me);
            else Up.NetAllowJoinGuild.Send(net, 0, me, false);
        }));
        gamer.Client.Hurry(static () =>
        {
            if (QXModuleManager.current is QXBattle { Sim.State: Quorvex.Battle.State.FINISH } over && !over.Turns.SyncActions) over.LeaveResult();
            return QXModuleManager.current is not QXBattle;
        });
        gamer.EnterLobby();
        var mail = QXClient.MailList(0, 1, false);
        gamer.Client.Succeed(mail);
        Assert.Equal($"{letter}", mail.data!.Contents.Single().Title);
    }

    /// <summary>He reads it at once, and nothing stays open that only members can use.</summary>
    [Theory]
    [InlineData("waits for a mate")]
    [InlineData("asks for a card")]
    [InlineData("is about to leave")]
    public void Whoever_is_sent_away_knows_it(string meanwhile)
    {
        using var gamer = new Gamer(server);
        using var mate = new GuildMate(server);
        var name = $"Brief {mate.ID}";
        Assert.Equal(ErrorCode.SUCCEED, mate.Ask(net => Up.NetGuildCreate.Send(net, 0, name, "GF_1", "GB_1", "", EGuildAllowWay.ManualAllow, 0, Everywhere)));
        gamer.Client.Succeed(QXClient.JoinGuild(mate.Guild!.ID.ID));
        Assert.Equal(ErrorCode.SUCCEED, mate.Ask(net => Up.NetAllowJoinGuild.Send(net, 0, gamer.Client.Account.ID, true)));
        gamer.Client.Until(() => Tells(name));
        UILobby.Instance!.GotoPage(UIGuild.Instance!);
        gamer.Rest();
        switch (meanwhile)
        {
            case "waits for a mate":
                UILobby.Instance.GuildMatchInvite(EGameType.NonMatchGame);
                gamer.Client.Until(static () => UIWindowManager.TopWindow is UIGuildFriendlyWindow { isShown: true } && UILobby.Instance is { IsAsking: false });
                break;
            case "asks for a card":
                gamer.Open<UICardBackPack>(UILobby.Instance.ShowCardBackpack);
                break;
            default:
                gamer.Open<UIGuildActivity>(static () => UILobby.Instance!.ShowGuildActivityWindow(UIGuild.GuildID.ID)).UIDetail.OnGUIQuit();
                Assert.True(UIMessage.Instance!.isShown);
                break;
        }
        Assert.Equal(ErrorCode.SUCCEED, mate.Ask(net => Up.NetGuildDrop.Send(net, 0, gamer.Client.Account.ID)));
        gamer.Client.Until(static () => UIWindowManager.Count == 0 && UIMessage.Instance is { isShown: false } && UILobby.Instance is { IsWorking: false });
        gamer.Client.Until(static () => UIGuild.Instance!.Node.GetBelow<UIGuildSearch>() is { Node.IsActive: true });
        UILobby.Instance.GotoPage(UITownPage.Instance!);
        gamer.Client.Until(() => !Tells(name));

        static bool Tells(string text) => UITownPage.Instance!.Node.GetAllBelow<Label>().Any(label => label.Text == text);
    }

    [Fact]
    public void What_stays_after_a_search_in_vain_keeps_its_heading()
    {
        using var gamer = new Gamer(server);
        UILobby.Instance!.GotoPage(UIGuild.Instance!);
        gamer.Client.Until(static () => UIGuild.Instance!.Node.GetBelow<UIGuildView>() is not null);
        var search = UIGuild.Instance!.Node.GetBelow<UIGuildSearch>()!;
        search.Node.GetBelow<TextInput>()!.Text = "Nobody's";
        gamer.Client.Until(() =>
        {
            if (UILobby.Instance is { IsWorking: false }) search.OnGUISearch();
            return UIMessage.Instance is { isShown: true };
        });
        Assert.Contains(search.Node.GetAllBelow<Label>(), static label => label.Text == QXLocalization.Get(KSGlobalString.GUILD_SEARCH_TIP));
    }

    /// <summary>The list of members shows them come, rise and go.</summary>
    [Fact]
    public void The_list_of_members_follows()
    {
        using var gamer = new Gamer(server);
        using GuildMate leader = new(server), other = new(server);
        Assert.Equal(ErrorCode.SUCCEED, leader.Ask(net => Up.NetGuildCreate.Send(net, 0, $"Live {leader.ID}", "GF_1", "GB_1", "", EGuildAllowWay.ManualAllow, 0, Everywhere)));
        var guild = leader.Guild!.ID;
        LetIn(gamer.Client.Account.ID, () => gamer.Client.Succeed(QXClient.JoinGuild(guild.ID)));
        gamer.Client.Until(static () => UIGuild.HasGuild);
        UILobby.Instance!.GotoPage(UIGuild.Instance!);
        gamer.Rest();
        var window = gamer.Open<UIGuildActivity>(() => UILobby.Instance.ShowGuildActivityWindow(guild.ID));
        LetIn(new(Account.Category, other.ID), () => Assert.Equal(ErrorCode.ERROR_GULID_SENDREQUESTSUCCEED, other.Ask(net => Up.NetGuildJoin.Send(net, 0, guild))));
        gamer.Client.Until(() => RankOf(other.ID) == EGuildIdentity.Trainee);
        Assert.Equal(ErrorCode.SUCCEED, leader.Ask(net => Up.NetGuildChangeRole.Send(net, 0, gamer.Client.Account.ID, EGuildIdentity.Officer)));
        gamer.Client.Until(() => RankOf(gamer.Client.Account.ID.ID) == EGuildIdentity.Officer);
        gamer.Open<UIUserInfoWindow>(() => UILobby.Instance.ShowUserInfoWindow(other.ID));
        gamer.Client.Until(() => UILobby.Instance.DropGuild(other.ID));
        gamer.Client.Until(() => window is { isShown: true, isAnimating: false } && RankOf(leader.ID) is not null && RankOf(other.ID) is null);

        void LetIn(CoreID who, Action asks)
        {
            asks();
            Assert.Equal(ErrorCode.SUCCEED, leader.Ask(net => Up.NetAllowJoinGuild.Send(net, 0, who, true)));
        }

        EGuildIdentity? RankOf(int member) =>
            window.Node.GetAllBelow<UIGuildPerson>().Find(row => row.Node.IsActive && row.PlayerID == member)?.UserView?.GuildIdentity;
    }

    /// <summary>The next one who asks moves under the finger.</summary>
    [Fact]
    public void A_second_hasty_tap_lets_nobody_else_in()
    {
        using var gamer = new Gamer(server);
        using GuildMate first = new(server), second = new(server);
        gamer.Client.Succeed(QXClient.CreateGuild($"Door {first.ID}", "GF_1", "GB_1", "", EGuildAllowWay.ManualAllow, 0, Everywhere));
        var guild = UIGuild.GuildID;
        foreach (var mate in (GuildMate[])[first, second])
            Assert.Equal(ErrorCode.ERROR_GULID_SENDREQUESTSUCCEED, mate.Ask(net => Up.NetGuildJoin.Send(net, 0, guild)));
        UILobby.Instance!.GotoPage(UIGuild.Instance!);
        gamer.Client.Until(() => RowOf(first) is not null && RowOf(second) is not null);
        gamer.Rest();
        var place = PlaceOf(first);
        gamer.Client.Engine.Tap(place);
        gamer.Client.Until(() => RowOf(first) is not { Model.Status: not ChatModelStatus.Expired });
        // Too late for a double click, too early to have seen who stands there now.
        gamer.Client.AtOnce(() =>
        {
            for (var frame = 0; frame < 8; frame++)
            {
                gamer.Client.Skip(0.05);
                gamer.Client.Engine.Step();
            }
            Assert.Equal(place, PlaceOf(second));
            gamer.Client.Engine.Tap(place);
        });
        gamer.Client.Until(static () => UILobby.Instance is { IsWorking: false, IsAsking: false });
        gamer.Rest();
        Assert.NotNull(RowOf(second));
        gamer.Client.Engine.Tap(place);
        gamer.Client.Until(() => RowOf(second) is null);

        static Vector2 PlaceOf(GuildMate mate) => ((UiNode)RowOf(mate)!.Node.GetAllBelow<Button>().First(static button => button.Look == "button-icon green").Node).WorldRect.Center;
        static UIGuildChatJoin? RowOf(GuildMate mate) =>
            UIGuild.Instance!.ChatUI.Node.GetAllBelow<UIGuildChatJoin>().FirstOrDefault(row => row.Node.IsActive && row.Model is not null && row.AccID == mate.ID);
    }

    [Fact]
    public void Beside_the_chat_stands_who_is_in_the_guild_now()
    {
        using var gamer = new Gamer(server);
        using var mate = new GuildMate(server);
        gamer.Client.Succeed(QXClient.CreateGuild($"Wide {mate.ID}", "GF_1", "GB_1", "", EGuildAllowWay.AutoAllow, 0, Everywhere));
        var guild = UIGuild.GuildID;
        Canvas.Resize(1920, 1080);
        UILobby.Instance!.GotoPage(UIGuild.Instance!);
        gamer.Client.Until(() => IsSeen(gamer.Client.Account.ID.ID));
        foreach (var tab in (int[])[KSGlobalString.GUILD_TAB_SEARCH, KSGlobalString.GUILD_TAB_CHAT])
        {
            UIGuild.Instance!.Node.GetAllBelow<Toggle>().First(toggle => toggle.Node.GetBelow<Label>()?.Text == QXLocalization.Get(tab)).IsOn = true;
            gamer.Rest();
        }
        Assert.Equal(ErrorCode.SUCCEED, mate.Ask(net => Up.NetGuildJoin.Send(net, 0, guild)));
        gamer.Client.Until(() => IsSeen(mate.ID));
        Assert.Equal(ErrorCode.SUCCEED, mate.Ask(net => Up.NetGuildDrop.Send(net, 0, new(Account.Category, mate.ID))));
        gamer.Client.Until(() => !IsSeen(mate.ID));

        static bool IsSeen(int player) => UIGuild.Instance!.Node.GetAllBelow<UIGuildPerson>().Exists(row => row.PlayerID == player);
    }

    [Fact]
    public void A_leader_hands_over_his_guild()
    {
        using var gamer = new Gamer(server);
        using var mate = new GuildMate(server);
        gamer.Client.Succeed(QXClient.CreateGuild($"Gift {mate.ID}", "GF_1", "GB_1", "", EGuildAllowWay.ManualAllow, 0, Everywhere));
        var guild = UIGuild.GuildID;
        Assert.Equal(ErrorCode.ERROR_GULID_SENDREQUESTSUCCEED, mate.Ask(net => Up.NetGuildJoin.Send(net, 0, guild)));
        gamer.Client.Succeed(QXClient.AllowJoinGuild(mate.ID, true));
        gamer.Client.Succeed(QXClient.GuildChangeRole(mate.ID, EGuildIdentity.CoLeader));
        UILobby.Instance!.GotoPage(UIGuild.Instance!);
        gamer.Rest();
        UILobby.Instance.ShowUserInfoWindow(mate.ID);
        gamer.Client.Until(static () => UIWindowManager.TopWindow is UIUserInfoWindow { isShown: true });
        UIWindowManager.TopWindow!.Node.GetBelow<UIGuildRank>()!.PromoteClick();
        gamer.Client.Until(() =>
        {
            gamer.Agree();
            return UIGuild.Guild!.Leader!.Single().ID == mate.ID;
        });
        Assert.Equal(EGuildIdentity.CoLeader, gamer.Client.Account.GuildIdentity);
    }

    /// <summary>A mate's victory is not the player's own.</summary>
    [Theory]
    [InlineData(false, "")]
    [InlineData(true, "-29 <sprite=trophy>")]
    public void A_shared_battle_is_of_those_who_fought_it(bool isOwn, string trophies)
    {
        using var gamer = new Gamer(server);
        gamer.Client.Succeed(QXClient.CreateGuild($"Wren {gamer.Client.Account.ID.ID}", "GF_1", "GB_1", "", EGuildAllowWay.ManualAllow, 0, Everywhere));
        var pack = new ByteWriter();
        Quorvex.Battle.QXNetPlayerDataPack.Pack(pack, new()
        {
            Players = [new() { AccID = -1, Level = 1, Name = "Foe", GuildName = "Others" }, new() { AccID = isOwn ? gamer.Client.Account.ID.ID : -2, Level = 1, Name = "Ours", GuildName = UIGuild.Guild!.Name, Trophy = 100 }],
        });
        var window = UIWindowManager.LoadWindow<UIGuildGameRecordWindow>("GUILD_GAME_RECORD_WINDOW")!;
        window.Show();
        window.Assign(new GameRecord { GameType = 1, PlayerCount = 2, PlayerData = Convert.ToBase64String(pack.Written), GameTime = 60, Team1Score = 3, TrophyDiff = 29 });
        gamer.Rest();
        var texts = window.Node.GetAllBelow<Label>().Where(static label => label.Node.IsActive).Select(static label => label.Text).ToList();
        Assert.True(texts.IndexOf("Ours") < texts.IndexOf("Foe"));
        Assert.Contains("0 : 3", texts);
        Assert.Equal(isOwn, texts.Contains("Lost"));
        Assert.Equal(trophies, texts.Find(static text => text.Contains("-29", StringComparison.Ordinal)) ?? "");
    }

    /// <summary>He taps on and on while his gifts are under way. Never does he read more than he may give, and that he has given.</summary>
    [Fact]
    public void However_fast_one_taps_the_count_is_right()
    {
        using var gamer = new Gamer(server, device: Errand.Equip(server, static _ => { }));
        using var mate = new GuildMate(server);
        gamer.Client.Succeed(QXClient.CreateGuild($"Fast {mate.ID}", "GF_1", "GB_1", "", EGuildAllowWay.ManualAllow, 0, Everywhere)); // or simulated mates would ask, too
        var guild = UIGuild.GuildID;
        Assert.Equal(ErrorCode.ERROR_GULID_SENDREQUESTSUCCEED, mate.Ask(net => Up.NetGuildJoin.Send(net, 0, guild)));
        gamer.Client.Succeed(QXClient.AllowJoinGuild(mate.ID, true));
        var card = QXClient.Account!.CardBackpack!.Select(static id => CardEntity.Resolve(id.ID)!).First(card => Card.Resolve(card.Template)!.Rarity == 1 && mate.Holds(card.Template));
        Assert.Equal(ErrorCode.SUCCEED, mate.Ask(net => Up.NetGuildDonateRequest.Send(net, mate.CopyOf(card.Template))));
        UILobby.Instance!.GotoPage(UIGuild.Instance!);
        UIGuildChatDonate? row = null;
        gamer.Client.Until(() => (row = UIGuild.Instance!.ChatUI.Node.GetBelow<UIGuildChatDonate>()) is { Node.IsActive: true });

        var (copies, most, read) = (card.Count, KSGuildCenter.RecordMax(QXClient.Account, 1), new HashSet<string>());
        for (var frames = 0; frames < 300 || card.Count > copies - most; frames++)
        {
            row!.OnGUIDonate();
            foreach (var label in row.Node.GetAllBelow<Label>())
                if (label.Text.StartsWith('x')) read.Add(label.Text);
            gamer.Client.Engine.Step();
            Thread.Sleep(5);
        }
        gamer.Rest();
        Assert.Equal((copies - most, $"x{most}"), (card.Count, read.Max()));
        // His collection knows, too.
        Assert.Contains(UICard.Find(card.Template)!.Node.GetAllBelow<Label>(), label => label.Text.StartsWith($"{card.Count}/", StringComparison.Ordinal));
    }
}
