using Quorvex.Battle;
using MatchType = Quorvex.MatchType;

namespace Server.Tests;

public sealed class MatchTests : IDisposable
{
    private readonly RunningServer server;

    /// <summary>Only for the data sheet that it has loaded.</summary>
    private readonly Client client;

    public MatchTests(RunningServer server) => (this.server, client) = (server, new(server));

    public void Dispose() => client.Dispose();

    [Theory]
    [InlineData(false, 0, 1)] // the game leads the opponent, too, and nobody listens
    [InlineData(true, 0)]
    public void A_match_is_judged_by_its_turns_and_paid_once(bool serverDies, params int[] played)
    {
        using var player = new Rival(server);
        var fight = new Fighter(player, player.FindMatch(MatchType.NormalGame), played);
        player.Until(() => fight.Work().Sim.State == State.FINISH);
        var isPaid = false;
        if (serverDies)
        {
            server.Kill();
            player.EnterLobby();
            isPaid = player.AskForUnfinished() != ErrorCode.SUCCEED;
            if (!isPaid) fight = new(player, player.Matched!.Value, played);
        }
        if (!isPaid) player.Until(() => fight.Work().HasEnded);
        Assert.False(fight.HasError);

        player.EnterLobby();
        Assert.Equal(ErrorCode.ERROR_DATA_NOT_FOUND, player.AskForUnfinished());
        var (goals, account, record) = (fight.Sim.Data.Goals, player.Get<AutoGen.Account>(player.Account), player.LastMatch());
        var isWin = goals[0] > goals[1];
        Assert.Equal((1, isWin ? 1 : 0, isWin ? record.TrophyDiff : 0, 0), (account.BattleCount, account.CareerWins, account.Trophy, account.Suspect));
        Assert.Equal((goals[0], goals[1]), (record.Team1Score, record.Team2Score));
        Assert.Equal(fight.Sim.Hash(), player.Replay(record).Hash());
    }

    [Fact]
    public void A_newcomer_meets_only_cards_that_he_has_himself()
    {
        using var player = new Rival(server);
        var fight = new Fighter(player, player.FindMatch(MatchType.ProtectedNormalGame), []);
        var starters = KSArenaConfigDataCenter.Arenas.SelectMany(arena => arena.Starters ?? []).Select(card => card.ID).ToHashSet();
        Assert.All(fight.Sim.Data.Players.Take(2).SelectMany(seat => seat.DeckCards), card => Assert.Contains(card.CardID, starters));
    }

    [Fact]
    public void Only_a_player_who_stays_to_the_end_is_no_stranger()
    {
        using Rival loyal = new(server), fickle = new(server);
        Assert.True(new Fighter(fickle, fickle.FindMatch(MatchType.NormalGame)).IsIn);
        fickle.Dispose();
        var fight = new Fighter(loyal, loyal.FindMatch(MatchType.NormalGame));
        loyal.Until(() => fight.Work().HasEnded);
        server.Kill(file =>
        {
            using var storage = new Quorvex.Server.Storage(file);
            var strangers = storage.Names().Where(static name => name.Kind is Quorvex.Server.Names.Idle or Quorvex.Server.Names.Guest).Select(static name => name.Account).ToList();
            Assert.Contains(fickle.Account, strangers);
            Assert.DoesNotContain(loyal.Account, strangers);
            // Whom he has met was there, too.
            var opponent = storage.Records().Single(record => record.ID == new CoreID(AutoGen.Account.Category, fight.Sim.Data.Players[1].AccountID)).Fields;
            Assert.InRange(Lookups.UnixNow - opponent.Single(static field => field.Key == "LastLoginDate").Value.ToInt32(), 0, 60);
        });
    }

    [Theory]
    [InlineData(true)] // a new version has come
    [InlineData(false)] // the players are damaged
    public void A_match_that_cannot_go_on_ends_without_a_result(bool isOld)
    {
        using var player = new Rival(server);
        var match = player.FindMatch(MatchType.NormalGame);
        server.Kill(file =>
        {
            using var storage = new Quorvex.Server.Storage(file);
            var (account, id, fields) = storage.Records().Single(row => row.ID == new CoreID(AutoGen.GameRecord.Category, match.MatchID));
            var record = (AutoGen.GameRecord)CoreObjectProxyManager.Instance.createProxy(id.Category);
            record.setAttributes(fields);
            if (isOld) record.ABVersion--;
            else record.PlayerData = "?";
            storage.Put(account, id, storage.Pack(record));
        });
        player.EnterLobby();
        Assert.Equal(ErrorCode.ERROR_DATA_NOT_FOUND, player.AskForUnfinished());
        Assert.Equal(0, player.Get<AutoGen.Account>(player.Account).BattleCount);
        player.FindMatch(MatchType.ProtectedNormalGame);
    }

    [Fact]
    public void A_client_can_check_in_again_on_the_connection_that_it_has()
    {
        using var player = new Rival(server);
        var match = player.FindMatch(MatchType.ProtectedNormalGame);
        var (answers, turns) = (0, 0);
        player.SetUp = setUp => answers += setUp.IsSuccess ? 1 : 0;
        player.Turn = _ => turns++;
        player.Connect(match.Port);
        for (var i = 1; i <= 2; i++)
        {
            Up.NetMatchCheckIn.Send(player.Net, player.Account, match.MatchID, match.Token);
            player.Until(() => answers == i);
        }
        Up.NetMatchStart.Send(player.Net);
        player.Until(() => turns > 0);
    }

    [Fact]
    public void Whoever_watches_hears_nothing_before_he_is_ready()
    {
        using Rival player = new(server), guest = new(server);
        var match = player.FindMatch(MatchType.ProtectedNormalGame);
        Assert.Equal(ErrorCode.SUCCEED, guest.AskForUnfinished(match.MatchID));
        var (isIn, turns) = (false, 0);
        (guest.SetUp, guest.Turn) = (_ => isIn = true, _ => turns++);
        guest.Connect(match.Port);
        Up.NetMatchCheckIn.Send(guest.Net, guest.Account, match.MatchID, guest.Matched!.Value.Token);
        guest.Until(() => isIn);
        var fight = new Fighter(player, match);
        player.Until(() => fight.Work().Turns > 10);
        guest.Work();
        Assert.Equal(0, turns);
        Up.NetMatchStart.Send(guest.Net);
        guest.Until(() => turns > 10);
    }
}
