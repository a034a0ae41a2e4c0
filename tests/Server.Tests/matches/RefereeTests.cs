using System.Globalization;
using Quorvex.Battle;
using Quorvex.Server;
using static Quorvex.KSGlobalEnum;

namespace Server.Tests;

public sealed class RefereeTests
{
    private const int Turns = 1000, Cheat = 0;

    /// <summary>By hand it can be more of them.</summary>
    private static readonly int Matches = int.Parse(Environment.GetEnvironmentVariable("MATCHES") ?? "9", CultureInfo.InvariantCulture);

    /// <summary>However late his plays arrive, and whatever has changed by then.</summary>
    [Theory]
    [InlineData(2, 1)]
    [InlineData(2, 12)]
    [InlineData(4, 6)]
    public void Nothing_is_refused_that_the_real_game_does(int players, int delay) => Parallel.For(0, Matches, new() { MaxDegreeOfParallelism = 4 }, seed =>
    {
        var races = new[] { seed % 3, seed / 3 % 3, 0, 2 };
        var referee = new Referee(Fighter.Content, Match(seed, [.. races.Take(players).Select(race => (RACE_TYPE)race)]));
        var seats = new ComputerSeats(referee, Enumerable.Range(0, players).ToDictionary(seat => seat, _ => new NpcSettings(40, 100)));
        var underWay = new Queue<List<KSLSAction>>(Enumerable.Repeat(new List<KSLSAction>(), delay));
        for (var turn = 0; referee.Sim.State != State.FINISH; turn++)
        {
            Assert.True(turn < Turns);
            referee.BeginTurn();
            Assert.All(underWay.Dequeue(), action => Assert.Equal(action, referee.Admit(action)));
            underWay.Enqueue(seats.Play());
        }
    });

    /// <summary>One sends what his game would not, and an honest game runs what comes of it.</summary>
    [Theory]
    [InlineData(Trick.FreeSlot)]
    [InlineData(Trick.OtherHalf)]
    [InlineData(Trick.OffTheField)]
    [InlineData(Trick.TwoForOnePurse)]
    [InlineData(Trick.TroopAsSpell)]
    [InlineData(Trick.OtherCard)]
    [InlineData(Trick.EarlyPower)]
    public void No_false_card_comes_onto_a_field_and_it_can_still_be_played(Trick trick)
    {
        foreach (var races in (RACE_TYPE[][])[[RACE_TYPE.DEVIL, RACE_TYPE.HUMAN], [RACE_TYPE.HUMAN, RACE_TYPE.HUMAN, RACE_TYPE.DEVIL, RACE_TYPE.FUSION]])
        {
            var match = Match(1, races);
            GiveDearTroops(match.Players.Players[Cheat]);
            var (referee, game) = (new Referee(Fighter.Content, match), new Game(match));
            var first = trick == Trick.TwoForOnePurse ? 1 : 0;
            Assert.Equal(first, game.Play(referee, Actions(trick, game)));
            Assert.Equal(first > 0, game.Troops > 0);
            // What he has left he can play as he should.
            var slot = game.Control.CanDeploy(2) ? 2 : 3;
            for (var turn = 0; !game.Control.CanDeploy(slot); turn++)
            {
                Assert.True(turn < 60);
                game.Play(referee, []);
            }
            Assert.Equal(DeployResult.Sent, game.Control.Deploy(slot, game.Control.Snap(slot, 0, -8)));
            Assert.Equal(1, game.Play(referee, game.Queued));
            Assert.False(game.Control.IsBusy(slot));
            Assert.True(game.Troops > 0);
        }
    }

    /// <summary>One waves a card about, or taps whatever there is, all the time. His hand and his partner still hear what they wait for.</summary>
    [Theory]
    [InlineData(KSLSAction.CardShowDeployHint)]
    [InlineData(KSLSAction.SelectCard)]
    [InlineData(KSLSAction.Emote)]
    public void Idle_fingers_block_no_card(byte idle)
    {
        var referee = new Referee(Fighter.Content, Match(1, RACE_TYPE.HUMAN, RACE_TYPE.HUMAN, RACE_TYPE.DEVIL, RACE_TYPE.FUSION));
        while (referee.Admit(Own(idle)) is not null) { }
        Assert.All([KSLSAction.TurnCard, KSLSAction.CardHideDeployHint, KSLSAction.CardDeploy], type => Assert.NotNull(referee.Admit(Own(type))));

        // On no field, so the play is refused.
        static KSLSAction Own(byte type) => new() { PlayerID = new(Cheat), ActionType = type, GridIndex = type == KSLSAction.CardDeploy ? new(31, 31) : default };
    }

    public enum Trick { FreeSlot, OtherHalf, OffTheField, TwoForOnePurse, TroopAsSpell, OtherCard, EarlyPower }

    private static KSLSAction[] Actions(Trick trick, Game game)
    {
        var (data, seat, grid) = (game.Sim.Data, new QXBattlePlayerID(Cheat), game.Sim.Grid);
        var (home, away) = (game.Control.Snap(0, 0, -8), grid.PointToGrid(0, 8));
        int[] cards = [.. game.Sim.Cards.GetPlayerCards(Cheat).HandCards.Select(card => card!.CardID)];
        var honest = KSCardDeployAction.Create(data, seat, cards[0], 0, home);
        return trick switch
        {
            Trick.FreeSlot => [honest with { CardIndex = QXBattleCardSystem.AMBUSH_CARD_INDEX }, honest with { CardIndex = 7 }],
            Trick.OtherHalf => [honest with { GridIndex = away }],
            Trick.OffTheField => [honest with { GridIndex = new(31, 31) }],
            Trick.TwoForOnePurse => [honest, KSCardDeployAction.Create(data, seat, cards[1], 1, home)],
            Trick.TroopAsSpell => [KSCardCastAction.Create(data, seat, cards[0], 0, home)],
            Trick.OtherCard => [KSCardDeployAction.Create(data, seat, cards[1], 0, home)],
            _ => [KSRaceCastAction.Create(data, seat, 0, home), KSRaceCastAction.Create(data, seat, cards[0], home)],
        };
    }

    /// <summary>The first crystals pay one of them.</summary>
    private static void GiveDearTroops(QXNetPlayerData player)
    {
        player.Deck.Clear();
        player.Deck.AddRange(new Decks(Fighter.Content).Playable(player.Race)
            .Where(card => card is { Type: CARD_TYPE.ARMY, DeployRule: CARD_DEPLOY_RULE.NORMAL, Cost: >= 3 and <= 5 })
            .Take(KSGlobalDefine.MAX_DECK_CARDS).Select(card => new QXNetCardData(card.ID, 1, false)));
    }

    private static GameRecord Match(int seed, params RACE_TYPE[] races)
    {
        var decks = new Decks(Fighter.Content);
        return new()
        {
            PlayerCount = races.Length,
            RandomSeed = seed,
            Players = new() { Players = [.. races.Select((race, seat) => decks.Random(race, new(seed * 4 + seat)))] },
        };
    }

    /// <summary>Runs what the referee lets into the turns, as each player's game does.</summary>
    private sealed class Game : IActionSink
    {
        private readonly List<KSLSAction> queued = [];

        public Game(GameRecord match)
        {
            var data = new QXBattleData();
            data.Reset(Fighter.Content, match, default);
            Sim = new(Fighter.Content, data, BattleLog.None) { Outbox = this };
            Control = new(Sim, new(Cheat), localHuman: false);
            Sim.PlaceCores();
            Sim.Begin();
        }

        public BattleSim Sim { get; }
        public PlayerControl Control { get; }
        public KSLSAction[] Queued => [.. queued];

        /// <summary>Those of the cheat: a partner has none here.</summary>
        public int Troops => Sim.Units.AIUnitTypeMap(0, UNIT_TYPE.ARMY).Count;

        /// <summary>Plays a turn, and tells how many of the actions play a card.</summary>
        public int Play(Referee referee, KSLSAction[] actions)
        {
            referee.BeginTurn();
            KSLSAction[] admitted = [.. actions.Select(referee.Admit).OfType<KSLSAction>()];
            Assert.Equal(actions.Length, admitted.Length);
            foreach (var sim in (BattleSim[])[referee.Sim, Sim])
                sim.PlayTurn(sim == Sim ? new([.. admitted]) : KSLSActionList.Empty);
            Assert.Equal(referee.Sim.Hash(), Sim.Hash());
            return admitted.Count(action => !action.HasCard || Sim.Data.GetCardWithAction(Cheat, action.CasterCard) is not null);
        }

        void IActionSink.Add(KSLSAction action) => queued.Add(action);
    }
}
