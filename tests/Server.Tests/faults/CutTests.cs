using System.Text.RegularExpressions;
using AutoGen;
using static Quorvex.KSGuildChatCenter;
using static Server.Tests.Wire;

namespace Server.Tests;

/// <summary>
/// All that the lobby can ask for, twice in a row each, while something breaks around both. In the end the player has what an undisturbed
/// one has, and has seen the same.
/// </summary>
public sealed partial class CutTests(RunningServer server) : IDisposable
{
    /// <summary>Makes trouble around something that is asked.</summary>
    private delegate void Trouble(Gamer gamer, Wire wire, Action ask);

    private static readonly DateTimeOffset Noon = new(DateTime.UtcNow.Date.AddDays(1.5), TimeSpan.Zero);

    /// <summary>
    /// What does not stand in the lobby's line, and has tests of its own: log-ins, all that is agreed on for a match, receipts, and what
    /// nobody answers.
    /// </summary>
    private static readonly Operation[] Others =
    [
        Up.NetLogin, Up.NetMemberLogin, Up.NetGetRCode, Up.NetGetSocialInfo, Up.NetBindAccountTransferCode,
        Up.NetMatchRequest, Up.NetQueryUnfinishedGame, Up.NetCancelMatch, Up.NetMatchCheckIn, Up.NetMatchStart, Up.NetMatchAudienceAction,
        Up.NetMatchInvite, Up.NetMatchInviteCancel, Up.NetMatchInvited, Up.NetMatchInvitedCancel, Up.NetMatchInviteNotify, Up.NetMatchInviteWaitMatchedCancel,
        Up.NetGuildMatchInvite, Up.NetGuildMatchInviteCancel, Up.NetGuildMatchInviteJoin,
        Up.NetworkSendBillingReceipt, Up.NetUploadBrilliantScore, Up.NetAmazonGameOnSessionUpdate, Up.NetRedisLog,
    ];

    private static int Me => QXClient.Account!.ID.ID;

    private readonly TimeSpan today = server.Time.Offset;

    public void Dispose() => server.Time.Offset = today;

    [Fact]
    public void Every_errand_takes_effect_once()
    {
        var random = new Random(3);
        (string Name, Trouble Make)[] troubles =
        [
            ("the request gets lost", Cut(Kind.Before, Way.ToServer)),
            ("the answer gets lost", Cut(Kind.Before, Way.ToClient)),
            ("the end of the answer gets lost", Cut(Kind.Before, Way.ToClient, after: 1)),
            ("the connection breaks within the answer", Cut(Kind.Inside, Way.ToClient)),
            ("it breaks behind the answer", static (gamer, wire, ask) =>
            {
                wire.Break(Kind.After, Way.ToClient);
                ask();
                gamer.Client.Until(static () => !CNetworkManager.isConnected);
            }),
            ("the answer comes too late", Delay(Way.ToClient)),
            ("the request comes after it was asked again", Delay(Way.ToServer)),
            ("the server dies now and then", (gamer, _, ask) =>
            {
                ask();
                if (random.Next(6) > 0) return;
                var frames = random.Next(20);
                gamer.Client.Until(() => --frames < 0);
                server.Kill();
            }),
        ];
        var battle = Fight();
        var device = Errand.Equip(server, account => (account.HighestTrophy, account.GameRecordList) = (500, [new(GameRecord.Category, battle)]));
        string? before = null;
        server.Kill(file => File.Copy(file, before = file + ".before", overwrite: true));
        var heard = new HashSet<short>();
        var expected = Play(device, battle, (_, _, ask) =>
        {
            CNetworkManager.Instance.Net.Trace += Hear;
            ask();
            CNetworkManager.Instance.Net.Trace -= Hear;
        });
        LookAround(device, Hear);
        var untried = from row in NetworkDefinition.Rows(typeof(Up)) where !heard.Contains(row.Operation.Number) && !Others.Contains(row.Operation) && Quorvex.Server.Answers.Later(row.Operation) is null select row.Name;
        Assert.True(!untried.Any(), $"Errand.All in Errand.cs needs an errand that sends {string.Join(", ", untried)}");

        foreach (var (name, trouble) in troubles)
        {
            server.Kill(file =>
            {
                File.Delete(file + "-wal");
                File.Copy(before!, file, overwrite: true);
            });
            var differences = expected.Zip(Play(device, battle, trouble)).Where(static step => step.First != step.Second).Select(static step => Difference(step.First, step.Second));
            Assert.True(!differences.Any(), $"{name}: {string.Join('\n', differences)}");
        }

        void Hear(short number, int length) => heard.Add(number);
    }

    private static Trouble Cut(Kind kind, Way way, int after = 0) => (_, wire, ask) =>
    {
        wire.Break(kind, way, after);
        ask();
    };

    private static Trouble Delay(Way way) => (gamer, wire, ask) =>
    {
        wire.Break(Kind.Late, way);
        ask();
        gamer.Client.Until(() => wire.IsHolding);
        gamer.Client.Skip(QXClient.CONNECTION_TIMEOUT + 1);
        Wait(gamer);
        wire.Release();
    };

    private static void Wait(Gamer gamer) => gamer.Client.Hurry(() =>
    {
        gamer.Agree();
        return !UILobby.Instance!.IsAsking;
    });

    /// <summary>A match that players can watch again.</summary>
    private int Fight()
    {
        using var content = new Client(server);
        using var fighter = new Rival(server);
        var fight = new Fighter(fighter, fighter.FindMatch(Quorvex.MatchType.NormalGame));
        fighter.Until(() => fight.Work().HasEnded);
        fighter.EnterLobby();
        return fighter.LastMatch().SerialNumber;
    }

    /// <summary>All errands, each with its outcome, what the player has seen, and what he has afterwards.</summary>
    private List<string> Play(string device, int battle, Trouble trouble)
    {
        server.Time.Offset = Noon - DateTimeOffset.UtcNow;
        using var wire = new Wire(server.LobbyPort);
        using var gamer = new Gamer(server, wire.Port, device);
        using var place = new Errand.Place(server, battle);
        var (lobby, eyes) = (UILobby.Instance!, new Eyes());
        // Windows would only take time.
        QXClient.Views.Remove(lobby);
        QXClient.Views.Add(eyes);
        gamer.Client.Succeed(QXClient.SyncGameRecords([battle]));
        return [.. from errand in Errand.All from time in (string[])["once", "twice"] select $"{errand.Name} {time}: {Do(errand)}"];

        string Do(Errand errand)
        {
            var send = errand.Begin(place);
            LobbyRequest asked = null!;
            trouble(gamer, wire, () => asked = UILobby.Ask(send));
            Wait(gamer);
            var seen = string.Join(" | ", eyes.Seen);
            eyes.Seen.Clear();
            if (UIGuild.HasGuild)
            {
                var chat = UILobby.Ask(static () => QXClient.GuildChat(EGuildChatOperation.Query, ""));
                Wait(gamer);
                // Others live there, too.
                seen += string.Concat(from text in chat.data
                                      where (text as CGuildChatMsg)?.AccID == Me || (text as CGuildChatDonate)?.AccID == Me || (text as CGuildShare)?.AccID == Me
                                      select $"\n{text.Type}");
            }
            return $"{asked.error}, {seen}\n{Describe(gamer.Client)}";
        }
    }

    /// <summary>Asks for all that changes nothing. The server would keep an answer to anything else.</summary>
    private void LookAround(string device, Action<short, int> hear)
    {
        using var client = Client.InLobby(server, device);
        CNetworkManager.Instance.Net.Trace += hear;
        var leagues = QXClient.QueryRecommendedLeague();
        client.Succeed(leagues);
        var league = leagues.data![0].View.LeagueID;
        client.Succeed(QXClient.QueryGuildInfo(QXClient.Account!.BelongGuild![0].ID));
        // Some leagues were founded for him, and gifts of the last week no longer count.
        client.LogInAgain();
        foreach (var look in (Func<NetAsyncOperation>[])
        [
            QXClient.GetPlayerInfo, QXClient.GetPlayerUpdateInfo, QXClient.GetChestInfo, QXClient.GetServerTimestamp, QXClient.SeasonRenew, QXClient.Ping, QXClient.MailCount,
            static () => QXClient.GetShops(EShopType.All), static () => QXClient.QueryAdRewards(Me, 0), static () => QXClient.GetAccountStatus([Me]), static () => QXClient.GetPlayerDetail(Me),
            static () => QXClient.GetGameRecordList(GameRecordListType.User, 0), static () => QXClient.SyncGameRecords([Me]),
            static () => QXClient.GetLeaderboard(ELeaderboardType.Personal, ELeaderboardLocation.Global),
            QXClient.RecommendInfo, static () => QXClient.RecommendsGet(0, 30), static () => QXClient.RecommendStatusQuery([Me]),
            static () => QXClient.QueryFriends(FriendsQueryFilter.Manual, 0, 30), static () => QXClient.QueryFriendshipStatus(1),
            QXClient.QueryRecommendGuilds, static () => QXClient.SearchGuild("a"), static () => QXClient.QueryGuildInfo(QXClient.Account!.BelongGuild![0].ID),
            () => QXClient.QueryLeaguePlayer(league, 0, 30), () => QXClient.QueryLeaguePrizeDetail(league),
        ])
            client.Succeed(look());
        server.Kill(static file =>
        {
            using var storage = new Quorvex.Server.Storage(file);
            Assert.Equal([], from record in storage.Records() where record.Account == Me && record.ID.Category == "LastAnswer" select string.Join(' ', record.Fields));
        });
    }

    /// <summary>What the client knows of its player, without what is another in each run.</summary>
    internal static string Describe(Client client) => Normal(client.Dump());

    internal static string Difference(string expected, string other)
    {
        string[] fields = expected.Split(", "), others = other.Split(", ");
        return $"{other.Split('\n')[0]}\nnot {string.Join(", ", fields.Except(others))}\nbut {string.Join(", ", others.Except(fields))}";
    }

    private static string Normal(string text)
    {
        var given = new List<string>();
        return NewRecord.Replace(Date.Replace(text, "date"), match =>
        {
            if (!given.Contains(match.Value)) given.Add(match.Value);
            return $"new {given.IndexOf(match.Value)}";
        });
    }

    /// <summary>Seconds pass differently in every run, and so do the seasons of others.</summary>
    [GeneratedRegex(@"\b1[789]\d{8}\b|(?<=SeasonRank )\d+")]
    private static partial Regex Date { get; }

    /// <summary>Numbers of new records also go to what simulated players do meanwhile.</summary>
    [GeneratedRegex(@"-\d{7,}\b")]
    private static partial Regex NewRecord { get; }

    /// <summary>See what answers show. Banners tell of what others have done, and come when they can.</summary>
    private sealed class Eyes : IClientView
    {
        public List<string> Seen { get; } = [];

        void IClientView.ChestOpened(in SOpenChestResult chest) =>
            Seen.Add($"chest {chest.ChestID} {chest.Resource} {chest.Stone} {chest.ChipInfo.Count} {chest.MaterialInfo.Count} {chest.CardInfo.Count}");
    }
}
