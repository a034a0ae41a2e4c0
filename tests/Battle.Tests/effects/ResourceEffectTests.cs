using Card = Quorvex.Battle.QXBattleData.Card;

namespace Battle.Tests;

public sealed class ResourceEffectTests
{
    /// <summary>Everybody has 5 crystals; seats 0 and 2 play together.</summary>
    [Theory]
    [InlineData("himself", 0, 2, "7 5 5 5")]
    [InlineData("one enemy", 1, -2, "5 3 5 5")]
    [InlineData("himself and an enemy", 2, 1, "6 6 5 5")]
    [InlineData("his side", 3, 9, "10 5 10 5")]
    [InlineData("the enemies", 4, -9, "5 0 5 0")]
    [InlineData("everybody", 5, 1, "6 6 6 6")]
    public void Crystals(string what, int side, int count, string expected)
    {
        var battle = EffectBattle.Create(
            $""" "EffectType": 3, "EffectCond1": "{count}", "EffectCond2": "2" """, $""" "ScopeType": 1, "ScopeCond1": "{side}" """, players: 4);
        battle.Spawn(1, 0, new(4, 5)).Cast();
        Assert.Equal((what, expected), (what, string.Join(' ', Enumerable.Range(0, 4).Select(battle.Sim.Crystals.CurrCost))));
    }

    /// <summary>In hand: a spell of cost 2, and an army of cost 8 with a spell of cost 6 on its back. In the deck: a building of 4.</summary>
    [Theory]
    [InlineData("every side of every card", 1, 3, "5 10 9 7")]
    [InlineData("spells", 2, -3, "0 8 3 4")]
    [InlineData("armies", 3, -3, "2 5 6 4")]
    [InlineData("buildings", 4, 1, "2 8 6 5")]
    [InlineData("both sides in hand", 5, 1, "3 9 7 4")]
    [InlineData("what is up in hand", 6, 1, "3 9 6 4")]
    [InlineData("one of all, by draw", 1, 1, "2 8 7 4", 1, 1)]
    [InlineData("as many as there are", 1, 1, "3 9 7 5", 1, 4)]
    public void Costs_of_cards(string what, int cards, int change, string expected, int isRandom = 0, int count = 0)
    {
        var battle = EffectBattle.Create(
            $""" "EffectType": 4, "EffectCond1": "{change}", "EffectCond2": "2" """,
            $""" "ScopeType": 2, "ScopeCond1": "0", "ScopeCond2": "{cards}", "ScopeCond3": "{isRandom}", "ScopeCond4": "{count}" """,
            """
            , "Card": {
              "70": { "Type": 4, "Cost": 2 }, "71": { "Type": 2, "Cost": 8 }, "72": { "Type": 4, "Cost": 6 }, "73": { "Type": 1, "Cost": 4 }
            }
            """);
        var all = Enumerable.Range(70, 4).Select(id => new Card(battle.Sim.Content.Card(id)!, 1)).ToArray();
        all[1].SPCard = all[2];
        var hand = battle.Sim.Cards.GetPlayerCards(0);
        (hand.HandCards[0], hand.HandCards[2]) = (all[0], all[1]);
        hand.DeckCards.Enqueue(all[3]);
        battle.Spawn(1, 0, new(4, 5)).Cast();
        Assert.Equal((what, expected), (what, string.Join(' ', all.Select(card => card.Cost))));
    }
}
