namespace Battle.Tests;

public sealed class DeployTests
{
    private static readonly BattleContent Content = TestContent.Build("""
        { "Card": {
          "40": { "CallID": 2, "Count": 3, "MaxLV": 10, "DeployTime": 1 },
          "41": { "CallID": 4, "Count": 1, "MaxLV": 10 },
          "42": { "CallID": 3, "Count": 1, "MaxLV": 10 }
        } }
        """);

    [Theory]
    [InlineData(40, 0, 5, 5, "-3.5,-9 -4,-10 -3,-10", 1)]  // one in front and two behind
    [InlineData(40, 1, 5, 24, "-3.5,9 -3,10 -4,10", 1)]    // the same seen from the other side
    [InlineData(40, 0, 8, 14, "-0.5,-1.5 -1,-2 0,-2", 1)]  // the river lets nobody stand in it
    [InlineData(42, 0, 8, 14, "-0.5,-0.5", 0)]             // but flyers may hover there
    [InlineData(41, 0, 5, 5, "-3.5,-9.5", 0)]
    [InlineData(41, 0, 9, 5, "-1.5,-9.5", 0)]              // a building stands in the way
    public void The_units_of_a_card_come_in_formation(int card, int seat, byte x, byte y, string places, int deployBars)
    {
        var battle = new TestBattle(Content);
        var view = new DeployBars();
        battle.Sim.View = view;
        battle.Spawn(4, 0, new(10, 6));
        battle.Sim.Scene.CardDeploy(new(Content.Card(card)!, 1), new(x, y), new(seat));

        var units = battle.Sim.Units;
        var deployed = new List<KSQuorvexAI>();
        foreach (var type in new[] { KSGlobalEnum.UNIT_TYPE.BUILDING, KSGlobalEnum.UNIT_TYPE.ARMY })
            for (var i = 0; i < units.AIUnitTypeMap(seat, type).Count; i++)
                deployed.Add(units.AIUnitTypeMap(seat, type)[i]);
        Assert.Equal(places, string.Join(' ', deployed.Where(unit => unit.SID > 0).OrderBy(unit => unit.SID)
            .Select(unit => $"{unit.Position.x},{unit.Position.z}")));
        Assert.Equal(deployBars, view.Count);
    }

    private sealed class DeployBars : IBattleView
    {
        public int Count { get; private set; }

        public void DeployBar(KSQuorvexAI u, FVector3 at) => Count++;
    }
}
