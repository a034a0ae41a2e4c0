namespace Battle.Tests;

public sealed class ConditionTests
{
    /// <summary>
    /// After a second, with a goal scored and a fighter on its way, which leaves 3 crystals of 5. The other player has a card set
    /// aside, a post with 200 of 1000 lives in this half, a flyer in his own, and a core there.
    /// </summary>
    [Theory]
    [InlineData("""{ "ConditionType": 1, "Parameter2": 3, "Parameter3": 3 }""", true)]
    [InlineData("""{ "ConditionType": 1, "Parameter2": 3, "Parameter3": 4 }""", false)]
    [InlineData("""{ "ConditionType": 1, "Parameter2": 9, "Parameter3": 3 }""", true)]
    [InlineData("""{ "ConditionType": 2, "Parameter2": 2, "Parameter3": 1 }""", true)]
    [InlineData("""{ "ConditionType": 2, "Parameter1": 1, "Parameter2": 2, "Parameter3": 1 }""", false)]
    [InlineData("""{ "ConditionType": 3, "Parameter2": 0 }""", false)]
    [InlineData("""{ "ConditionType": 3, "Parameter1": 1, "Parameter2": 0 }""", true)]
    [InlineData("""{ "ConditionType": 4, "Parameter4": 107 }""", true)]
    [InlineData("""{ "ConditionType": 4, "Parameter3": 103 }""", false)]
    [InlineData("""{ "ConditionType": 4, "Parameter2": 1, "Parameter3": 103 }""", true)]
    [InlineData("""{ "ConditionType": 4, "Parameter2": 2, "Parameter3": 106 }""", true)]
    [InlineData("""{ "ConditionType": 4, "Parameter2": 3, "Parameter3": 101 }""", false)]
    [InlineData("""{ "ConditionType": 4, "Parameter2": 4, "Parameter3": 101 }""", false)]
    [InlineData("""{ "ConditionType": 4 }""", false)]
    [InlineData("""{ "ConditionType": 5, "Parameter1": 3, "Parameter2": 1 }""", true)]
    [InlineData("""{ "ConditionType": 5, "Parameter1": 3, "Parameter2": 2 }""", false)]
    [InlineData("""{ "ConditionType": 7 }""", false)]
    // A unit: anybody, nobody in an area for cards, in this half the post but not the flyer.
    [InlineData("""{ "ConditionType": 6, "Parameter1": 1 }""", true)]
    [InlineData("""{ "ConditionType": 6, "Parameter1": 1, "Parameter4": 3 }""", false)]
    [InlineData("""{ "ConditionType": 6, "Parameter1": 1, "Parameter3": 1, "Parameter4": 1 }""", true)]
    [InlineData("""{ "ConditionType": 6, "Parameter1": 1, "Parameter3": 3, "Parameter4": 1 }""", false)]
    [InlineData("""{ "ConditionType": 6, "Parameter1": 1, "Parameter2": 2, "Parameter3": 1 }""", false)]
    // By health as a share and as it is, and by the way to a core of its own.
    [InlineData("""{ "ConditionType": 6, "Parameter1": 1, "Parameter5": 1, "Parameter7": 0, "Parameter8": 5000 }""", true)]
    [InlineData("""{ "ConditionType": 6, "Parameter1": 1, "Parameter5": 1, "Parameter7": 0, "Parameter8": 1000 }""", false)]
    [InlineData("""{ "ConditionType": 6, "Parameter1": 1, "Parameter5": 1, "Parameter6": 1, "Parameter7": 2, "Parameter8": 200 }""", true)]
    [InlineData("""{ "ConditionType": 6, "Parameter1": 1, "Parameter5": 2, "Parameter7": 2, "Parameter8": 8 }""", true)]
    [InlineData("""{ "ConditionType": 6, "Parameter1": 1, "Parameter5": 2, "Parameter7": 0, "Parameter8": 8 }""", false)]
    // Around the post: itself, no core of the other player within 3 steps, and the own one within 9.
    [InlineData("""{ "ConditionType": 6, "Parameter1": 1, "Parameter3": 1, "AttachedCondType": 1, "AttachedPara1": 1, "AttachedPara2": 3, "AttachedPara3": 2, "AttachedPara4": 1 }""", true)]
    [InlineData("""{ "ConditionType": 6, "Parameter1": 1, "Parameter3": 1, "AttachedCondType": 2, "AttachedPara1": 0, "AttachedPara2": 3, "AttachedPara3": 2, "AttachedPara5": 2, "AttachedPara6": 1 }""", false)]
    [InlineData("""{ "ConditionType": 6, "Parameter1": 1, "Parameter3": 1, "AttachedCondType": 2, "AttachedPara1": 0, "AttachedPara2": 9, "AttachedPara3": 2, "AttachedPara5": 2, "AttachedPara6": 1 }""", true)]
    [InlineData("""{ "ConditionType": 6, "Parameter1": 1, "AttachedCondType": 7 }""", false)]
    public void Holds_or_not(string condition, bool expected)
    {
        var battle = new ComputerBattle(ComputerBattle.Rules("""{ "Condition1ID": 1 }""", $$"""{ "1": {{condition}} }"""));
        var (sim, computer) = (battle.Sim, battle.Computer());
        battle.Battle.Run(32);
        sim.Data.Goals[0] = 1;
        battle.Controls[0].Deploy(0, new(5, 5));
        sim.Cards.GetPlayerCards(1).AmbushCard = sim.Data.Players[1].DeckCards[0];
        battle.Battle.Spawn(1, 1, new(5, 10)).UnderAttack(null, 800, forced: true);
        battle.Battle.Spawn(3, 1, new(12, 24));
        battle.Battle.Spawn(5, 1, new(9, 26));
        battle.Battle.Spawn(5, 0, new(9, 3));

        Assert.Equal(expected, computer.strategyList.Single().CheckStrategy());
    }
}
