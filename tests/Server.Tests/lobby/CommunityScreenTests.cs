using System.Text.Json;
using Quorvex.Battle;
using Quorvex.Server;
using MatchType = Quorvex.MatchType;

namespace Server.Tests;

/// <summary>The windows about friends, letters and news, as a player uses them.</summary>
public sealed class CommunityScreenTests(RunningServer server)
{
    [Fact]
    public void News_lead_to_their_articles()
    {
        using var gamer = new Gamer(server);
        UILobby.Instance!.ShowNews();
        gamer.Client.Until(static () => UIWindowManager.TopWindow is UINews);
        var titles = UIWindowManager.TopWindow!.Node.GetAllBelow<UINewsTitle>(inactive: true).Where(static title => title.LinkPrefab.Length > 0).ToList();
        Assert.NotEmpty(titles);
        Assert.All(titles, static title =>
        {
            Assert.NotNull(AssetBundleLoader.LoadAsset<Node>("news/bundle", title.LinkPrefab));
            Assert.True(title.BigImageAsset.Length == 0 || AssetBundleLoader.LoadAsset<Sprite>("news/art", title.BigImageAsset) is not null);
        });
    }

    [Fact]
    public void News_have_a_badge_until_they_are_read()
    {
        using var gamer = new Gamer(server, device: Errand.Equip(server, static account =>
            (account.BattleCount, account.StreakChest, account.SeasonReward, account.SeasonChooseReward) = (1, 0, [], [])));
        var badge = Scene.Find("Corner/News")!.GetBelow<UIBadge>(inactive: true)!.Node;
        gamer.Client.Hurry(() => badge.Active);
        gamer.Tap("Corner/News");
        gamer.Client.Until(static () => UIWindowManager.TopWindow is UINews);
        Assert.False(badge.Active);
    }

    [Fact]
    public void A_letter_goes_when_its_gift_is_taken()
    {
        using var gamer = new Gamer(server);
        UILobby.Instance!.ShowMailWindow();
        gamer.Client.Until(static () => Letters > 0);
        gamer.Rest();
        var letters = Letters;
        // The first of the name is in the template of the rows.
        Scene.Find("MAIL_WINDOW")!.GetAllBelow<Button>().First(static button => button.Node is { Name: "Take", IsActive: true }).Click.Raise();
        gamer.Client.Until(() => Letters == letters - 1);
    }

    [Fact]
    public void Who_comes_is_seen_also_after_another_window()
    {
        using var gamer = new Gamer(server);
        using var friend = new Rival(server);
        var window = gamer.Open<UIRecommendWindow>(static () => UILobby.Instance!.ShowRecommend());
        var above = gamer.Open<UIRecommendWheel>(static () => UILobby.Instance!.ShowWheel());
        gamer.Client.Until(() => !window.Node.Active);
        above.Close();
        gamer.Client.Until(() => window is { isShown: true, isAnimating: false });
        Up.NetRecommendSet.Send(friend.Net, gamer.Client.Account.ID.ID, "");
        gamer.Client.Until(() => window.Node.GetAllBelow<UIRecommendItem>().Exists(row => row.PlayerID == friend.Account));
    }

    /// <summary>While he reads down to the second page, some letters go and another one comes.</summary>
    [Fact]
    public void A_long_mailbox_shows_every_letter_once()
    {
        const int count = 45;
        string device;
        using (var client = Client.InLobby(server))
        {
            device = client.Device;
            var letters = Enumerable.Range(1, count).Select(static number => new Letter((1_700_000_000 + (ulong)(count - number)) * Mailbox.Millionths, EMailType.EMT_NOTICE, $"Letter {number}", "Hoot", []));
            var mail = new AutoGen.Account();
            mail.setAttribute("Text", JsonSerializer.Serialize(new { Letters = letters }));
            var owner = client.Account.ID.ID;
            server.Kill(file =>
            {
                using var storage = new Storage(file);
                storage.Put(owner, new("Mail", owner), storage.Pack(mail));
            });
        }
        using var gamer = new Gamer(server, device: device);
        var list = gamer.Open<UIMailWindow>(UILobby.Instance!.ShowMailWindow).Node.GetBelow<UIRowList>()!;
        gamer.Client.Until(() => list.Count > 0);
        gamer.Client.Succeed(QXClient.RedeemCode("LANTERN"));
        var gone = new List<string>();
        for (var place = 1f; gone.Count < 6; place = Math.Max(0, place - 0.2f))
        {
            list.Position = place;
            gamer.Rest();
            var row = list.Visible[0];
            gone.Add(TitleOf(row));
            row.Root.GetAllBelow<Button>().First().Click.Raise();
            gamer.Client.Until(() => !list.Visible.Select(TitleOf).Contains(gone[^1]));
        }
        gamer.Client.Until(() => list.Count == count - gone.Count);
        gamer.Client.Until(() => list.Visible.All(static row => row.Root.Get<Group>() is { Alpha: 1 })); // none stays faint
        var shown = new SortedDictionary<int, string>();
        for (var place = 1f; place >= -0.02f; place -= 0.03f)
        {
            list.Position = Math.Max(0, place);
            gamer.Client.Engine.Step();
            foreach (var row in list.Visible)
                shown[row.ItemIndex] = TitleOf(row);
        }
        Assert.Equal(Enumerable.Range(1, count).Select(static number => $"Letter {number}").Except(gone), shown.Values);

        static string TitleOf(ItemHolder row) => row.Root.GetBelow<Label>()!.Text;
    }

    [Fact]
    public void The_best_battles_tell_what_their_winner_has_got()
    {
        using var gamer = new Gamer(server);
        var row = gamer.Open<UIReviewWindow>(UILobby.Instance!.ShowReview).Node.GetAllBelow<UIReviewItem>(inactive: true).First(static row => row.PlayerCount == 2);
        var players = new ByteWriter();
        QXNetPlayerDataPack.Pack(players, new() { Players = [new() { Level = 1 }, new() { Level = 1 }] });
        row.ResetContent(
            new() { PlayerCount = 2, GameTime = 60, Team2Score = 1, TrophyDiff = 31, PlayerData = Convert.ToBase64String(players.Written) }, GameRecordListType.Brilliant);
        Assert.Equal([[], ["+31"]], row.Node.GetAllBelow<UIReviewPlayer>(inactive: true).Select(static player => player.Node.GetAllBelow<Label>(inactive: true)
            .Where(static label => label.Node.Active && label.Text.StartsWith('+')).Select(static label => label.Text)));
    }

    [Fact]
    public void A_replay_tells_what_the_account_has_lost()
    {
        using var gamer = new Gamer(server);
        var row = gamer.Open<UIReviewWindow>(UILobby.Instance!.ShowReview).Node.GetAllBelow<UIReviewItem>(inactive: true).First(static row => row.PlayerCount == 2);
        Assert.Equal(["", "-31", "-20"], new[] { (MatchType.ProtectedNormalGame, 640), (MatchType.NormalGame, 640), (MatchType.NormalGame, 20) }.Select(lost =>
        {
            var players = new ByteWriter();
            QXNetPlayerDataPack.Pack(players, new() { Players = [new() { Level = 1 }, new() { AccID = gamer.Client.Account.ID.ID, Level = 1, Trophy = lost.Item2 }] });
            row.ResetContent(
                new() { GameType = (int)lost.Item1, PlayerCount = 2, GameTime = 60, Team1Score = 1, TrophyDiff = 31, PlayerData = Convert.ToBase64String(players.Written) },
                GameRecordListType.User);
            return row.Node.GetAllBelow<Label>(inactive: true).Select(static label => label.Text).FirstOrDefault(static text => text.EndsWith("<sprite=trophy>", StringComparison.Ordinal), "").Split(' ')[0];
        }));
    }

    [Fact]
    public void A_damaged_note_of_old_goals_silences_no_new_ones()
    {
        using var gamer = new Gamer(server);
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_ACHIEVEMENT_NOTIFICATION, "{\"5\":");
        QXNotification.Instance!.Save(ENotifyID.Achievement, 1, notify: true);
        gamer.Rest();
        Assert.EndsWith("}", Prefs.Get(KSGlobalDefine.PLAYERPREFS_ACHIEVEMENT_NOTIFICATION), StringComparison.Ordinal);
    }

    [Fact]
    public void Goals_and_the_badge_of_the_mail_outlast_a_lost_connection()
    {
        using var wire = new Wire(server.LobbyPort);
        using var gamer = new Gamer(server, wire.Port);
        gamer.Client.Hurry(static () => QXNotification.Check(ENotifyID.Mail) > 0);
        var letters = QXNotification.Check(ENotifyID.Mail);
        gamer.Open<UIActivityWindow>(static () => UILobby.Instance!.ShowActivity()).Show(1);
        gamer.Rest();
        var goals = UIWindowManager.TopWindow!.Node.GetBelow<UIAchivement>()!.Node.GetBelow<UIRowList>()!;
        goals.Position = 0;
        gamer.Rest();

        // The log-in takes its time, and meanwhile the letters are counted.
        wire.Break(Wire.Kind.Late, Wire.Way.ToClient);
        CNetworkManager.Disconnect();
        gamer.Client.Until(() => wire.IsHolding);
        QXNotification.Refresh(ENotifyID.Mail);
        gamer.Client.Until(static () => !QXNotification.Instance!.Dirty.HasFlag(ENotifyID.Mail));
        wire.Release();
        gamer.Client.Hurry(static () => CNetworkManager.isConnected && UILobby.Instance is { IsAsking: false, Work.IsReconnecting: false });
        for (var second = 0; second < 5; second++)
            gamer.Rest();
        Assert.Equal((0, letters), (goals.Position, QXNotification.Check(ENotifyID.Mail)));
    }

    [Fact]
    public void An_account_on_another_service_has_a_menu_of_its_own()
    {
        using var gamer = new Gamer(server);
        var entry = new UiNode { Size = new(400, 100) };
        entry.SetParent(UILobby.Instance!.CurrentPage);
        var asked = entry.Add<SocialEntry>();
        UILobby.Instance.ShowSocialActionWindow(entry, UIUserActionWindow.Space.RightSide);
        gamer.Rest();
        var buttons = UIWindowManager.TopWindow!.Node.GetAllBelow<Button>();
        Assert.Equal(2, buttons.Count);
        buttons[0].Click.Raise();
        buttons[1].Click.Raise();
        Assert.Equal("chat unbind ", asked.Told);
    }

    private sealed class SocialEntry : Component
    {
        public string Told { get; private set; } = "";

        public void OnToChatBotAction() => Told += "chat ";
        public void OnUnbindAction() => Told += "unbind ";
    }

    [Fact]
    public void Only_an_idle_friend_can_be_removed()
    {
        using var gamer = new Gamer(server);
        var idle = KSGameConfigDataCenter.GConfig.FriendDelDays * 86400;
        Assert.Equal([13, 15, 13, 77, 79], new[] { (0, 0), (-5, 0), (0, idle), (0, idle + 1), (-5, idle + 1) }
            .Select(static friend => (int)UIUserActionWindow.OfFriend(friend.Item1, friend.Item2)));
    }

    private static int Letters => Scene.Find("MAIL_WINDOW")?.GetAllBelow<UIMailItem>().Count ?? 0;
}
