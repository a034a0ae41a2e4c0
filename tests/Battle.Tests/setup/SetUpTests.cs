/*
 * Checks how a GameRecord becomes a QXBattleData: the dealing, the cards each player gets, and the
 * refusal of broken records. The Reset helper turns a record into fresh battle data and Order
 * flattens the hands, player by player, so two battles can be compared card by card. Several tests
 * send the record through Write and Read first, so they also prove that the bytes keep what a
 * replay needs.
 */
namespace Battle.Tests;

using static KSGlobalEnum.RACE_TYPE;

public sealed class SetUpTests
{
    private static readonly BattleContent Content = TestContent.Match;

    [Fact]
    public void Everybody_deals_the_same_from_the_same_seed()
    {
        var record = Matches.SetUp(7);
        // Data a comes from the record itself and b from its written copy; seed 8 gives a third
        // deal that must differ, or equal hands would prove nothing.
        var (a, b, other) = (Reset(record), Reset(GameRecord.Read(record.Write())), Reset(Matches.SetUp(8)));
        Assert.Equal(Order(a), Order(b));
        Assert.Equal(a.Random.Table, b.Random.Table);
        Assert.NotEqual(Order(a), Order(other));
        // Sorting both sides drops the order: the hand holds the same cards as the deck, however
        // they were dealt.
        Assert.Equal(a.Players[1].DeckCards.Select(card => card.CardID).Order(), a.Players[1].HandCards.Select(card => card.CardID).Order());
        // For each seat one draw that nobody reads, then one for each card.
        var random = new KSRandom(7);
        // Two seats with eight cards each make 2 * (1 + 8) = 18 draws. One draw more or less while
        // dealing would shift whatever is drawn later in the battle.
        for (var i = 0; i < 2 * (1 + 8); i++)
            random.Next();
        Assert.Equal(random.Place, a.Random.Place);
    }

    [Fact]
    public void An_offline_battle_replays_from_its_record_with_the_opponent_it_ended_up_with()
    {
        var (data, players) = (new QXBattleData(), Matches.SetUp(5).Players.Players);
        data.ResetSingle(Content, 99, players[0], DEVIL);
        Assert.Equal((0, DEVIL), (data.Players[1].DeckCards.Count, data.Players[1].Race)); // the dummy's cards are the game's, not the tests'
        // The record must be taken after this swap, since the replay has to deal the new
        // opponent's cards and not the dummy's empty deck.
        data.ReplaceOpponent(Content, players[1]);
        var again = Reset(GameRecord.Read(data.ToRecord([]).Write()));
        Assert.Equal(Order(data), Order(again));
        Assert.Equal(data.Random.Table, again.Random.Table);
    }

    [Fact]
    public void Cards_know_their_other_side_and_what_the_content_lacks_leaves_no_hole()
    {
        var content = TestContent.Build("""
            {
              "Card": {
                "1": { "SpecialAbilityID": 3, "SpecialAbilityType": 1, "Cost": 2 }, "2": { "SpecialAbilityID": 4 },
                "3": { "Cost": 5 }, "4": { "Cost": 6 }
              }
            }
            """);
        var player = new QXBattleData.Player(default);
        // Card 99 is not in the content and is skipped, so the four entries give three cards and
        // card 2 moves up to index 1. The last argument asks for the special side: card 1 then
        // links to card 3 and back, while card 2, without a SpecialAbilityType, is replaced by
        // card 4 and marked passive.
        QXBattleData.Fill(player, new() { Deck = [new(1, 3, true), new(99, 1, true), new(2, 1, true), new(1, 1, false)] }, content);
        var (turned, passive, plain) = (player.DeckCards[0], player.DeckCards[1], player.DeckCards[2]);
        Assert.Equal((1, 3, 5, turned), (turned.CardID, turned.SPCard!.CardID, turned.SPCard.Cost, turned.SPCard.SPCard));
        Assert.Equal((4, 6, true, null), (passive.CardID, passive.Cost, passive.Passive, passive.SPCard));
        Assert.Null(plain.SPCard);
    }

    [Fact]
    public void Races_bring_their_card_and_cores()
    {
        var data = Reset(Matches.SetUp(1, 2, HUMAN, FUSION));
        var (human, fusion) = (data.Players[0], data.Players[1]);
        Assert.Equal((141, 143), (human.RaceCard!.CardID, fusion.RaceCard!.CardID));
        // Slots may share one card object, and FindCard must return that very object, hence Same
        // and not Equal.
        Assert.Same(human.CoreCard[0], human.CoreCard[2]);
        Assert.Equal([153, 151, 151], fusion.CoreCard.Select(card => card!.CardID));
        Assert.Same(fusion.CoreCard[1], fusion.CoreCard[2]);
        Assert.Same(fusion.CoreCard[0], data.FindCard(1, 153));
        Assert.Equal([152, null, null], Reset(Matches.SetUp(1, 4, DEVIL)).Players[2].CoreCard.Select(card => card?.CardID));
    }

    [Fact]
    public void A_broken_record_is_refused_before_anything_is_reset()
    {
        var bytes = Matches.SetUp(3).Write();
        // Cutting the bytes at each length from 0 to one short of the whole proves that no prefix
        // passes for a shorter record.
        for (var length = 0; length < bytes.Length; length++)
            Assert.Throws<InvalidDataException>(() => GameRecord.Read(bytes.AsSpan(0, length)));
        Assert.Throws<InvalidDataException>(() => GameRecord.FromBase64("no record"));
        foreach (var players in (int[])[-1, 0, 1, 3, 4, 300])
        {
            var wrong = Matches.SetUp(3);
            wrong.PlayerCount = players;
            Assert.Throws<InvalidDataException>(() => GameRecord.Read(wrong.Write()));
        }
        foreach (var level in (int[])[0, 101, 1 << 30])
        {
            // Two records, so that each holds a single bad level and neither refusal can be owed
            // to the other.
            GameRecord player = Matches.SetUp(3), card = Matches.SetUp(3);
            player.Players.Players[1].Level = level;
            card.Players.Players[0].Deck[7] = new(101, level, false);
            Assert.Throws<InvalidDataException>(() => GameRecord.Read(player.Write()));
            Assert.Throws<InvalidDataException>(() => GameRecord.Read(card.Write()));
        }
    }

    private static QXBattleData Reset(GameRecord record)
    {
        var data = new QXBattleData();
        data.Reset(Content, record, default);
        return data;
    }

    private static IEnumerable<int> Order(QXBattleData data) => data.Players.SelectMany(player => player.HandCards.Select(card => card.CardID));
}
