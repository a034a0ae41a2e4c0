using Quorvex.Battle;
using MatchType = Quorvex.MatchType;

namespace Server.Tests;

/// <summary>Matches at a server that leaves time to come into them while they go on.</summary>
public sealed class LateArrivalTests(LateArrivalTests.SlowServer slow) : IClassFixture<LateArrivalTests.SlowServer>
{
    private readonly RunningServer server = slow.Server;

    [Fact]
    public void Whoever_comes_back_after_the_server_died_goes_on_with_his_match()
    {
        using var gamer = new Gamer(server);
        var battle = gamer.Play(MatchType.NormalGame);
        gamer.Client.Until(() => battle.Sim.Frame > 400);
        var match = QXBattleData.Instance.MatchID;
        server.Kill();
        gamer.Client.Until(() => UIMessage.Instance!.isShown);
        UIMessage.Instance!.Hide();
        gamer.Client.Until(() => QXBattle.Instance != battle);
        battle = gamer.EnterBattle();
        Assert.False(battle.Hud.Node.Child("Go")!.Active);
        gamer.Client.Until(() => battle.Sim.Frame > 400);
        var (own, hand) = (battle.Control.Seat.Index, Enumerable.Range(0, QXBattleCardSystem.MAX_MAIN_CARD));
        Assert.Equal(match, QXBattleData.Instance.MatchID);
        Assert.All(hand, slot => Assert.Equal(battle.Sim.Cards.GetPlayerCards(own)[slot]?.CardID, battle.Hands.GetCardWithIndex(own, slot)?.CardID));
        var frame = battle.Sim.Frame;
        gamer.Client.Until(() => battle.Sim.Frame > frame + 100);
    }

    [Fact]
    public void Spectators_see_the_match_of_others()
    {
        using var gamer = new Gamer(server);
        using var player = new Rival(server);
        var fight = new Fighter(player, player.FindMatch(MatchType.NormalGame));
        player.Until(() => fight.Work().Turns > 50);
        gamer.Client.Succeed(QXClient.MatchResume(player.Matched!.Value.MatchID, QXBattleData.Attribute.Watch));
        var battle = gamer.EnterBattle();
        gamer.Client.Until(() => battle.Sim.Frame > 0);
        var seen = new Glance(battle.Sim, fight.Turns);
        battle.Views.Add(seen);
        gamer.Client.Until(() => seen.Turn > 0);
        player.Until(() => fight.Work(seen.Turn).Turns == seen.Turn);
        Assert.Equal(fight.Sim.Hash(), seen.Hash);
    }

    [Fact]
    public void A_player_whom_another_device_drives_out_reads_only_that()
    {
        using var gamer = new Gamer(server);
        var battle = gamer.Play(MatchType.NormalGame);
        using var other = new Rival(server, gamer.Client.Device);
        var hasLeft = false;
        battle.Left.Add(() => hasLeft = true);
        gamer.Client.Hurry(() => hasLeft);
        Assert.True(QXClient.UserKicked && UIMessage.Instance!.isShown);
        Assert.Same(battle, QXModuleManager.current);
        Assert.Equal(ErrorCode.SUCCEED, other.AskForUnfinished());
        UIMessage.Instance!.Hide();
        gamer.Client.Hurry(() => QXModuleManager.current != battle);
    }

    [Fact]
    public void A_player_whom_another_device_drives_out_of_the_town_does_not_come_back_by_himself()
    {
        using var gamer = new Gamer(server);
        using var other = new Rival(server, gamer.Client.Device);
        gamer.Client.Hurry(static () => QXClient.UserKicked);
        CNetworkManager.Disconnect();
        UILobby.Ask(QXClient.GetPlayerUpdateInfo); // as an open chat does
        var since = Clock.Real;
        gamer.Client.Hurry(() => Clock.Real - since > 30);
        other.AskForUnfinished();
        Assert.True(other.IsConnected);
    }

    [Fact]
    public void Nobody_meets_a_far_stronger_player_however_long_he_waits()
    {
        using var veteran = new Client(server);
        (QXClient.mSocialtype, QXClient.mSocailid) = (SocialIDType.GooglePlayService, veteran.Device);
        veteran.LogIn();
        veteran.Rewrite(static account => account.Trophy = 2875);
        using Rival strong = new(server, veteran.Device), weak = new(server);
        var (one, other) = Rival.FindMatch(strong, weak, MatchType.FixedCardLevelGame);
        Assert.NotEqual(one.MatchID, other.MatchID);
    }

    [Fact]
    public void Whoever_comes_back_or_looks_on_sees_the_same_battle()
    {
        using var client = new Client(server); // for the data sheet
        using Rival one = new(server), other = new(server), guest = new(server);
        var (left, right) = Rival.FindMatch(one, other, MatchType.FixedCardLevelGame);
        Assert.Equal(left.MatchID, right.MatchID);
        Fighter first = new(one, left), second = new(other, right);
        one.Until(() => first.Work().Turns > 20 && second.Work().Turns > 20);

        // The server dies, and one of them comes back to another seat of the process.
        server.Kill();
        foreach (var player in (Rival[])[one, other, guest])
            player.EnterLobby();
        Assert.Equal((ErrorCode.SUCCEED, ErrorCode.SUCCEED, ErrorCode.SUCCEED), (one.AskForUnfinished(), other.AskForUnfinished(), guest.AskForUnfinished(left.MatchID)));
        Fighter[] all = [new(one, one.Matched!.Value), new(other, other.Matched!.Value), new(guest, guest.Matched!.Value, [])];
        one.Until(() => Array.TrueForAll(all, fight => fight.Work().Turns > 60));
        var until = all.Max(fight => fight.Turns);
        one.Until(() => Array.TrueForAll(all, fight => fight.Work(until).Turns == until));
        Assert.Single(all.Select(fight => fight.Sim.Hash()).Distinct());
    }

    [Fact]
    public void A_client_that_ends_too_early_is_told_so_and_can_go_on()
    {
        using var client = new Client(server); // for the data sheet
        using var player = new Rival(server);
        var fight = new Fighter(player, player.FindMatch(MatchType.NormalGame));
        player.Until(() => fight.Work().Turns > 10);
        fight.SayOver();
        player.Until(() => fight.Work().HasEnded);
        Assert.True(fight.HasError);
        player.EnterLobby();
        Assert.Equal(ErrorCode.SUCCEED, player.AskForUnfinished());
        Assert.False(new Fighter(player, player.Matched!.Value with { Token = "wrong" }).IsIn);
    }

    /// <summary>How the battle is at the end of the first turn seen after a certain one.</summary>
    private sealed class Glance(BattleSim sim, int after) : IBattleView
    {
        public int Turn { get; private set; }
        public ulong Hash { get; private set; }

        public void FrameDone()
        {
            var turn = sim.Frame / KSGlobalDefine.GAME_TURN_FRAMES;
            if (Turn == 0 && turn > after && sim.Frame % KSGlobalDefine.GAME_TURN_FRAMES == 0) (Turn, Hash) = (turn, sim.Hash());
        }
    }

    public sealed class SlowServer : IDisposable
    {
        // Slow enough for a busy machine to come in before the match is over.
        public RunningServer Server { get; } = new(pace: 3);

        public void Dispose() => Server.Dispose();
    }
}
