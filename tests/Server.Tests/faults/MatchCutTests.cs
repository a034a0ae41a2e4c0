/*
 * Four players fight in parallel, each through a Wire that breaks his connection up to three times
 * a match. After each break he goes back to the lobby, asks for his unfinished match and returns
 * to it, until there is none. Then his account is compared with the one from before and with the
 * match record. Between batches the server is killed and the players' decks are changed directly
 * in its storage.
 */
using AutoGen;
using static Server.Tests.Wire;
using MatchType = Quorvex.MatchType;

namespace Server.Tests;

/// <summary>Matches whose players lose their connection again and again. MATCHES says how many, SEED which.</summary>
public sealed class MatchCutTests(RunningServer server)
{
    /// <summary>
    /// A batch is at most 4 × 5 = 20 matches, counted over all players. With MATCHES=28 each plays
    /// 5 and then 2; with the default of 4, each plays one.
    /// </summary>
    private const int AtOnce = 4, WithOneDeck = 5;

    [Fact]
    public void Whoever_comes_back_is_paid_once()
    {
        var (matches, dice) = (Setting.Of("MATCHES", AtOnce), new Random(Setting.Of("SEED", 1)));
        using var client = new Client(server); // for the data sheet
        // The seeds are drawn here, in order, before any thread starts. Each player then has a
        // Random of his own, which matters because Random must not be shared between threads.
        // ToArray keeps the same four players for all batches.
        var people = Enumerable.Range(0, AtOnce).Select(_ => new Unlucky(server, dice.Next())).ToArray();
        for (var left = matches; left > 0; left -= AtOnce * WithOneDeck)
        {
            server.Kill(file =>
            {
                // Closed again at the end of the callback, once all decks are written.
                using var storage = new Quorvex.Server.Storage(file);
                Array.ForEach(people, one => one.TakeAnotherDeck(storage));
            });
            var each = Math.Min(WithOneDeck, left / AtOnce);
            // Returns when all players are through, so the next kill does not fall into a match of
            // this batch.
            Parallel.ForEach(people, one => one.Play(each));
        }
        Array.ForEach(people, static one => one.Dispose());
    }

    private sealed class Unlucky(RunningServer server, int seed) : IDisposable
    {
        private const int MostCuts = 3, Frames = 250;

        private readonly Rival player = new(server);
        private readonly Random dice = new(seed);
        private readonly List<string> story = [];
        private int played;

        private Account Me => player.Get<Account>(player.Account);

        /// <summary>Any cards that go together.</summary>
        public void TakeAnotherDeck(Quorvex.Server.Storage storage)
        {
            var (account, deck) = (Me, 0);
            // Deck is an index into DeckList, and Next stays below the length.
            account.Deck = deck = dice.Next(account.DeckList!.Length);
            var chosen = player.Get<CardDeck>(account.DeckList[deck].ID);
            var fitting = KSArenaConfigDataCenter.GetAllCardsFull().Select(entry => Card.Resolve(entry.Card.ID)!)
                .Where(card => KSGlobalEnum.IsCardForRace((KSGlobalEnum.RACE_TYPE)chosen.Race, (KSGlobalEnum.CARD_RACE)card.Race)).ToArray();
            dice.Shuffle(fitting);
            // Zip stops at the shorter list: for 8 places and 20 fitting cards it takes the first
            // 8 of the shuffled ones. The entities keep their IDs and get another Template, so the
            // deck itself need not be saved.
            foreach (var (id, card) in chosen.CardList!.Zip(fitting))
            {
                var entity = player.Get<CardEntity>(id.ID);
                entity.Template = card.SerialNumber;
                storage.Put(player.Account, entity.ID, storage.Pack(entity));
            }
            storage.Put(player.Account, account.ID, storage.Pack(account));
        }

        public void Play(int matches)
        {
            for (; matches > 0; matches--)
            {
                player.EnterLobby();
                // Read after logging in and before the match, as the state that Check adds the
                // expected gains to.
                var before = Me;
                story.Clear();
                var match = player.FindMatch(MatchType.NormalGame);
                story.Add($"{match.MatchID}, seed {seed}, match {played}");
                Fight(match);
                player.EnterLobby(); // the match may have ended after the last log-in
                Check(before, Quorvex.Battle.GameRecord.Read(player.LastMatch()), player.LastMatch());
                played++;
            }
        }

        public void Dispose() => player.Dispose();

        private void Fight(QXNetGameServerInfo match)
        {
            using var wire = new Wire(match.Port);
            // The loop has no condition of its own and ends by the return below. With cuts at 2,
            // two fights get a break; from 0 on no more are ordered, so the match can be played
            // out.
            for (var cuts = dice.Next(MostCuts + 1); ; cuts--)
            {
                if (cuts > 0)
                {
                    var (kind, way, after) = ((Kind)dice.Next(4), (Way)dice.Next(2), dice.Next(Frames));
                    if (kind == Kind.Late) after++; // the check-in is waited for
                    story.Add($"{kind} {after} {way}");
                    wire.Break(kind, way, after);
                }
                // The fighter gets the wire's port in place of the real one. Without that he would
                // go past the wire and no break would reach him.
                var fight = new Fighter(player, match with { Port = (ushort)wire.Port });
                while (fight.IsIn && !fight.HasEnded && player.IsConnected)
                {
                    fight.Work();
                    if (wire.IsHolding) wire.Release();
                    Thread.Sleep(1);
                }
                // A fight that was cut off has no result to judge yet; it goes on after the next
                // log-in.
                if (fight.HasEnded) Assert.False(fight.HasError, Story);
                player.EnterLobby();
                story.Add($"{player.AskForUnfinished()}");
                // The server knows of no unfinished match, so this one is over, even if the player
                // never saw its end.
                if (player.Matched!.Value.ResponseCode != ErrorCode.SUCCEED) return;
                match = player.Matched!.Value;
            }
        }

        private void Check(Account before, Quorvex.Battle.GameRecord match, GameRecord record)
        {
            // Seats alternate between the teams: 0 and 2 give side 0, 1 and 3 give side 1.
            var side = match.Players.Players.FindIndex(seat => seat.AccID == player.Account) & 1;
            var (goals, others) = side == 0 ? (record.Team1Score, record.Team2Score) : (record.Team2Score, record.Team1Score);
            var isWin = goals > others;
            // A win brings TrophyDiff, a defeat takes it in a normal game, and a draw changes
            // nothing.
            var trophies = isWin ? record.TrophyDiff : goals < others && match.MatchType == MatchType.NormalGame ? -record.TrophyDiff : 0;
            var gold = isWin ? KSArenaConfigDataCenter.GetResource(before.Trophy, before) : 0;
            // A match counted twice shows as two battles instead of one. Trophies stop at zero: 10
            // less a loss of 25 is expected to be 0, not -15.
            Assert.True(
                (before.BattleCount + 1, before.CareerWins + (isWin ? 1 : 0), Math.Max(0, before.Trophy + trophies), before.Gold + gold, 0)
                    == (Me.BattleCount, Me.CareerWins, Me.Trophy, Me.Gold, Me.Suspect),
                $"{record.SerialNumber} {goals}:{others}, {Me.BattleCount - before.BattleCount} matches, {Me.CareerWins - before.CareerWins} wins, {Me.Trophy - before.Trophy} trophies of {trophies}, {Me.Gold - before.Gold} gold of {gold}, suspect {Me.Suspect}; {Story}");
        }

        private string Story => string.Join(", ", story);
    }
}
