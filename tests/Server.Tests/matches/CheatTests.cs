using Quorvex.Battle;
using Quorvex.Server;
using MatchType = Quorvex.MatchType;

namespace Server.Tests;

/// <summary>Players with a changed program.</summary>
public sealed class CheatTests : IClassFixture<CheatTests.SlowerServer>, IDisposable
{
    private readonly RunningServer server;

    /// <summary>Only for the data sheet that it has loaded.</summary>
    private readonly Client client;

    public CheatTests(SlowerServer slower) => (server, client) = (slower.Server, new(slower.Server));

    public void Dispose() => client.Dispose();

    [Fact]
    public void The_token_of_a_spectator_lets_in_only_him_and_only_to_watch()
    {
        using Rival player = new(server), guest = new(server), stranger = new(server);
        var match = player.FindMatch(MatchType.ProtectedNormalGame);
        Assert.Equal(ErrorCode.SUCCEED, guest.AskForUnfinished(match.MatchID));
        var token = guest.Matched!.Value.Token;
        Assert.NotEqual(match.Token, token);
        Assert.Equal((false, false, true), (LetsIn(guest, player), LetsIn(stranger, stranger), LetsIn(guest, guest)));
        Up.NetGetPlayerInfo.Send(guest.Net);
        var own = guest.Account;
        guest.Answered();
        Assert.Equal(own, guest.Account);

        bool LetsIn(Rival client, Rival owner)
        {
            bool? answer = null;
            client.SetUp = setUp => answer = setUp.IsSuccess;
            client.Connect(match.Port);
            Up.NetMatchCheckIn.Send(client.Net, owner.Account, match.MatchID, token);
            client.Until(() => answer is not null);
            return answer!.Value;
        }
    }

    [Fact]
    public void Whoever_logs_in_on_the_connection_of_another_gets_all_that_is_his()
    {
        using Rival one = new(server), other = new(server);
        Assert.Empty(one.Catch().UpdateList);
        one.LogInAs(other);
        Assert.Contains(new(AutoGen.Account.Category, other.Account), one.Catch().UpdateList.Keys);
    }

    [Fact]
    public void Whoever_plays_what_his_game_does_not_let_him_play_is_paid_by_what_the_opponent_saw()
    {
        const int trophies = 4000;
        using Rival cheat = new(server), honest = new(server);
        Promote(trophies, cheat, honest);
        var (left, right) = Rival.FindMatch(cheat, honest, MatchType.ProtectedNormalGame); // where nobody would lose anything
        Fighter own = new(cheat, left, []), other = new(honest, right);
        var played = 0;
        cheat.Until(() =>
        {
            other.Work();
            if (own.Work().Turns > played && own.Sim.State != State.FINISH) Cheat();
            return own.HasEnded && other.HasEnded;
        });
        cheat.EnterLobby();
        honest.EnterLobby();
        AutoGen.Account mine = cheat.Get<AutoGen.Account>(cheat.Account), theirs = honest.Get<AutoGen.Account>(honest.Account);
        var goals = other.Sim.Data.Goals;
        Assert.True(goals[other.Seat] > goals[own.Seat]);
        Assert.Equal((own.Sim.Hash(), 0), (other.Sim.Hash(), own.Sim.Units.AIUnitTypeMap(own.Seat, KSGlobalEnum.UNIT_TYPE.ARMY).Count));
        Assert.Equal((own.TrophyDiff, 1, 0), (mine.Trophy - trophies, mine.BattleCount, mine.Suspect));
        Assert.Equal((other.TrophyDiff, 1, 0), (theirs.Trophy - trophies, theirs.BattleCount, theirs.Suspect));
        Assert.True(own.TrophyDiff < 0 && other.TrophyDiff > 0);

        void Cheat()
        {
            played = own.Turns;
            var (sim, seat) = (own.Sim, new QXBattlePlayerID(own.Seat));
            var core = sim.Units.AIUnitTypeMap(seat.Side ^ 1, KSGlobalEnum.UNIT_TYPE.CORE)[0];
            var card = sim.Cards.GetPlayerCards(seat.Index)[0]!;
            sim.Outbox.Add(KSCardDeployAction.Create(
                sim.Data, seat, card.CardID, QXBattleCardSystem.AMBUSH_CARD_INDEX, sim.Grid.FPointToGrid(core.Position)));
        }
    }

    /// <summary>So many emotes once made a match too long to be kept.</summary>
    [Fact]
    public void A_noisy_loser_cannot_keep_the_winner_from_what_he_has_won()
    {
        const int trophies = 5000;
        using Rival noisy = new(server), winner = new(server);
        Promote(trophies, noisy, winner);
        var (left, right) = Rival.FindMatch(noisy, winner, MatchType.NormalGame);
        Fighter loud = new(noisy, left, []), calm = new(winner, right);
        var said = 0;
        noisy.Until(() =>
        {
            calm.Work();
            if (loud.Work().Turns > said && loud.Sim.State != State.FINISH)
            {
                said = loud.Turns;
                for (var i = 0; i < 31; i++)
                    loud.Sim.Outbox.Add(KSEmoteAction.Create(new(loud.Seat), 1, KSEmoteAction.EmoteClass.Emoji));
            }
            return calm.HasEnded;
        });
        server.Kill();
        winner.EnterLobby();
        noisy.EnterLobby();
        var account = winner.Get<AutoGen.Account>(winner.Account);
        Assert.Equal((1, trophies + calm.TrophyDiff), (account.CareerWins, account.Trophy));
        Assert.Equal(calm.Sim.Hash(), winner.Replay(winner.LastMatch()).Hash());
        Assert.Equal((ErrorCode.ERROR_DATA_NOT_FOUND, ErrorCode.ERROR_DATA_NOT_FOUND), (winner.AskForUnfinished(), noisy.AskForUnfinished()));
    }

    /// <summary>Takes both far away from everybody else who looks for a match meanwhile.</summary>
    private void Promote(int trophies, params Rival[] players)
    {
        server.Kill(file =>
        {
            using var storage = new Storage(file);
            foreach (var player in players)
            {
                var account = player.Get<AutoGen.Account>(player.Account);
                account.Trophy = trophies;
                storage.Put(player.Account, account.ID, storage.Pack(account));
            }
        });
        Array.ForEach(players, static player => player.EnterLobby());
    }

    public sealed class SlowerServer : IDisposable
    {
        // On a busy machine two players still find each other, and play before the match is over.
        public RunningServer Server { get; } = new(pace: 15);

        public void Dispose() => Server.Dispose();
    }
}
