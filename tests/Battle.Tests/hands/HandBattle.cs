/*
 * Sets up battles for the card tests and puts their state into short texts. Create deals a deck
 * written as letters and begins the battle, Text reads the cards of a seat back as letters, and
 * RunSent carries out the actions that were sent meanwhile. Make and Name turn letters into card
 * numbers and back by the same offset, so both have to change together.
 */
using Card = Quorvex.Battle.QXBattleData.Card;

namespace Battle.Tests;

/// <summary>
/// A battle whose players hold the cards A to H (numbers 201 to 208), each a fighter for 3 crystals. B can be turned to b, and S
/// as eighth card is a spell. The race card casts skill 220.
/// </summary>
internal static class HandBattle
{
    /// <summary>
    /// The numbers follow from the letters: 'S' lies 18 after 'A' and gives 219, 'b' lies 33 after
    /// it and gives 234. The fighters share unit 2, so the tests tell them apart by card number
    /// alone. 210 is the race card.
    /// </summary>
    private const string Records =
        """
        {
          "Card": {
            "201": { "Type": 2, "CallID": 2, "Count": 1, "Cost": 3, "DeployRule": 1 }, "202": { "Type": 2, "CallID": 2, "Count": 1, "Cost": 3 },
            "203": { "Type": 2, "CallID": 2, "Count": 1, "Cost": 3 }, "204": { "Type": 2, "CallID": 2, "Count": 1, "Cost": 3 },
            "205": { "Type": 2, "CallID": 2, "Count": 1, "Cost": 3 }, "206": { "Type": 2, "CallID": 2, "Count": 1, "Cost": 3 },
            "207": { "Type": 2, "CallID": 2, "Count": 1, "Cost": 3 }, "208": { "Type": 2, "CallID": 2, "Count": 1, "Cost": 3 },
            "234": { "Type": 2, "CallID": 2, "Count": 1, "Cost": 4 },
            "219": { "Type": 4, "CallID": 222, "Cost": 2 },
            "210": { "Type": 3, "CallID": 220 }
          },
          "Skill": {
            "220": { "SkillType": 1, "ScopeType": 6, "TiggerCond1": "1", "CD": 0.5, "Effect1ID": 230 },
            "221": { "SkillType": 1, "ScopeType": 6, "TiggerCond1": "1", "TiggerCond2": "2", "TiggerCond3": "0", "CD": 1 },
            "222": { "SkillType": 0, "ScopeType": 6, "TiggerCond1": "0", "Effect1ID": 231 }
          },
          "Effect": {
            "230": { "EffectType": 11 },
            "231": { "EffectType": 5, "EffectCond1": "-3", "EffectCond2": "2" }
          }
        }
        """;

    public static BattleContent Content { get; } = TestContent.Build(Records);

    /// <summary>
    /// Other content must hold card 210 and a card for each letter of the deck. The cards have to
    /// be in place before Begin is called, and every seat gets the same deck.
    /// </summary>
    public static TestBattle Create(
        string deck = "ABCDEFGH", KSGlobalEnum.RACE_TYPE race = KSGlobalEnum.RACE_TYPE.HUMAN, int players = 2, BattleContent? content = null)
    {
        content ??= Content;
        var battle = new TestBattle(content, players);
        for (var seat = 0; seat < players; seat++)
        {
            var player = battle.Sim.Data.Players[seat];
            player.Entry.Race = race;
            player.DeckCards = player.HandCards = [.. deck.Select(name => Make(content, name))];
            player.RaceCard = new(content.Card(210)!, 1);
        }
        battle.Sim.Begin();
        return battle;
    }

    /// <summary>Hand, next card, queue and card set aside, as in "ABCD E FGH -".</summary>
    public static string Text(this TestBattle battle, int seat = 0)
    {
        // An empty slot or a missing card prints '-', but an empty queue prints nothing: the deck
        // ABC gives "ABC- -  -", with two spaces where the queue would be.
        var cards = battle.Sim.Cards.GetPlayerCards(seat);
        return $"{string.Concat(cards.HandCards.Select(Name))} {Name(cards.NextCard)} {string.Concat(cards.DeckCards.Select(Name))} {Name(cards.AmbushCard)}";
    }

    /// <summary>Runs what was sent, as the next turn would.</summary>
    public static void RunSent(this TestBattle battle)
    {
        // The actions are copied and the list is emptied first, because an action may send others
        // while it runs. Those stay in Sent for the test to see.
        KSLSAction[] actions = [.. battle.Sent];
        battle.Sent.Clear();
        foreach (var action in actions)
            action.Do(battle.Sim);
    }

    /// <summary>
    /// B and b point at each other through SPCard, so a card that was turned can be turned back.
    /// </summary>
    private static Card Make(BattleContent content, char name)
    {
        var card = new Card(content.Card(name - 'A' + 201)!, 1);
        if (name != 'B') return card;
        card.SPCard = new(content.Card('b' - 'A' + 201)!, 1) { SPCard = card };
        return card;
    }

    /// <summary>
    /// Undoes Make: 234 - 201 + 'A' is 98, which is 'b'.
    /// </summary>
    private static char Name(Card? card) => card is null ? '-' : (char)(card.CardID - 201 + 'A');
}
