using Quorvex.Battle;
using Quorvex.Server;
using MatchType = Quorvex.MatchType;

namespace Server.Tests;

/// <summary>Players with a changed program.</summary>
public sealed class CheatTests : IDisposable
{
    private readonly RunningServer server;

    /// <summary>Only for the data sheet that it has loaded.</summary>
    private readonly Client client;

    public CheatTests(RunningServer server) => (this.server, client) = (server, new(server));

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
    public void Who_logs_in_on_the_connection_of_another_gets_all_that_is_his()
    {
        using Rival one = new(server), other = new(server);
        Assert.Empty(one.Catch().UpdateList);
        one.LogInAs(other);
        Assert.Contains(new(AutoGen.Account.Category, other.Account), one.Catch().UpdateList.Keys);
    }

    [Theory]
    [InlineData(true)] // cards from a slot that costs nothing
    [InlineData(false)] // cards in the other half
    public void Who_plays_what_the_game_does_not_let_him_play_gets_nothing_and_takes_nothing(bool isFree)
    {
        const int trophies = 4000; // far from everybody else who looks for a match meanwhile
        using Rival cheat = new(server), honest = new(server);
        server.Kill(file =>
        {
            using var storage = new Storage(file);
            foreach (var player in (Rival[])[cheat, honest])
            {
                var account = player.Get<AutoGen.Account>(player.Account);
                account.Trophy = trophies;
                storage.Put(player.Account, account.ID, storage.Pack(account));
            }
        });
        cheat.EnterLobby();
        honest.EnterLobby();
        var (left, right) = Rival.FindMatch(cheat, honest, MatchType.NormalGame);
        Fighter own = new(cheat, left, []), other = new(honest, right, []);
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
        Assert.True(own.Sim.Data.Goals[own.Seat & 1] > own.Sim.Data.Goals[other.Seat & 1]);
        Assert.Equal((trophies, 0, 50), (mine.Trophy, mine.BattleCount, mine.Suspect));
        Assert.Equal((trophies, 1, 0), (theirs.Trophy, theirs.BattleCount, theirs.Suspect));

        void Cheat()
        {
            played = own.Turns;
            var (sim, seat) = (own.Sim, new QXBattlePlayerID(own.Seat));
            var hand = sim.Cards.GetPlayerCards(seat.Index);
            var core = sim.Units.AIUnitTypeMap(seat.Side ^ 1, KSGlobalEnum.UNIT_TYPE.CORE)[0];
            for (var slot = 0; slot < QXBattleCardSystem.MAX_MAIN_CARD; slot++)
                if (hand[slot] is { } card && card.Def.DeployRule == KSGlobalEnum.CARD_DEPLOY_RULE.NORMAL && (isFree || sim.Crystals.CurrCost(seat.Index) >= card.Cost))
                {
                    sim.Outbox.Add(KSCardDeployAction.Create(
                        sim.Data, seat, card.CardID, isFree ? QXBattleCardSystem.AMBUSH_CARD_INDEX : slot, sim.Grid.FPointToGrid(core.Position)));
                    return;
                }
        }
    }
}
