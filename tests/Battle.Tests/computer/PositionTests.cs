namespace Battle.Tests;

public sealed class PositionTests
{
    private const int Fighter = 101, Spell = 107;

    /// <summary>The other player has a hurt post at 13,22, a sound one at 4,20 and a core at 9,26; the own core is at 9,3.</summary>
    [Theory]
    // A spell goes to the very cell, a fighter to the nearest one of this half.
    [InlineData(Spell, """ "Parameter3": 1, "Parameter5": 1, "Parameter7": "0" """, "13,22")]
    [InlineData(Spell, """ "Parameter3": 1, "Parameter5": 2, "Parameter7": "0" """, "4,20")]
    [InlineData(Fighter, """ "Parameter3": 1, "Parameter5": 2, "Parameter7": "0" """, "4,13")]
    // By the way to cores.
    [InlineData(Spell, """ "Parameter3": 1, "Parameter5": 3, "Parameter7": "0" """, "4,20")]
    [InlineData(Spell, """ "Parameter3": 1, "Parameter5": 4, "Parameter7": "0" """, "13,22")]
    [InlineData(Spell, """ "Parameter3": 1, "Parameter5": 5, "Parameter7": "0" """, "13,22")]
    [InlineData(Spell, """ "Parameter3": 1, "Parameter5": 6, "Parameter7": "0" """, "4,20")]
    // An unknown way to select finds nobody, unless there is one only.
    [InlineData(Spell, """ "Parameter3": 1, "Parameter5": 7, "Parameter7": "0" """, "")]
    [InlineData(Spell, """ "Parameter2": 2, "Parameter5": 7, "Parameter7": "0" """, "9,26")]
    [InlineData(Spell, """ "Parameter2": 2, "Parameter3": 1, "Parameter7": "0" """, "")]
    // The far corner, a cell of the pattern for the left and for the right half, and some steps to the core or back from it.
    [InlineData(Spell, """ "Parameter3": 1, "Parameter5": 1, "Parameter7": "1" """, "0,0")]
    [InlineData(Spell, """ "Parameter3": 1, "Parameter5": 2, "Parameter6": 1, "Parameter7": "41" """, "5,2")]
    [InlineData(Spell, """ "Parameter3": 1, "Parameter5": 1, "Parameter6": 1, "Parameter7": "41" """, "12,2")]
    [InlineData(Spell, """ "Parameter3": 1, "Parameter5": 2, "Parameter6": 1, "Parameter7": "600" """, "6,29")]
    [InlineData(Spell, """ "Parameter3": 1, "Parameter5": 2, "Parameter6": 1, "Parameter7": " x " """, "0,0")]
    [InlineData(Spell, """ "Parameter3": 1, "Parameter5": 1, "Parameter6": 2, "Parameter7": "3" """, "11,24")]
    [InlineData(Spell, """ "Parameter3": 1, "Parameter5": 1, "Parameter6": 2, "Parameter7": "-2" """, "14,21")]
    // The middle of the field; a place that was never scored; an enemy, of whom there is none in this half.
    [InlineData(Spell, """ "PositionType": 9 """, "9,15")]
    [InlineData(Spell, """ "PositionType": 3 """, "")]
    public void Puts_the_card(int card, string position, string cell)
    {
        var battle = new ComputerBattle(ComputerBattle.Rules(
            $$"""{ "Type1": 0, "Card1ID": {{card}}, "Weight1": 1, "Position1ID": 1 }""",
            positions: $$"""{ "1": { "Parameter1": 1, {{position}} } }"""));
        battle.Battle.Spawn(1, 1, new(13, 22)).UnderAttack(null, 500, forced: true);
        battle.Battle.Spawn(1, 1, new(4, 20));
        battle.Battle.Spawn(5, 1, new(9, 26));
        battle.Battle.Spawn(5, 0, new(9, 3));

        var played = battle.Watch(battle.Computer(), 80).Where(seen => seen.Action.ActionType != KSLSAction.SelectCard);
        Assert.Equal(cell, string.Concat(played.Take(1).Select(seen => $"{seen.Action.GridIndex.x},{seen.Action.GridIndex.y}")));
    }
}
