namespace Battle.Tests;

public sealed class CollisionTests
{
    private static readonly BattleContent Frontal = TestContent.Build(
        """{ "GameConfig": { "1": { "CollisionUnitPush": 0 } } }""", """{ "units": { "1": { "radius": 0.6 } } }""");

    [Theory]
    [InlineData(1, 1, 1f, -0.1f, 1.1f)]     // equals give way by half of what they overlap
    [InlineData(3, 1, 1f, 0f, 1.2f)]        // the heavier one stays
    [InlineData(1, 3, 1f, -0.2f, 1f)]
    [InlineData(1, 1, 1.2f, 0f, 1.2f)]      // touching is no overlap
    [InlineData(1, 1, 0f, -0.475f, 0.475f)] // on one spot the later comer goes right
    [InlineData(0, 1, 1f, 0f, 1f)]
    [InlineData(7, 1, 1f, 0f, 1f)]
    public void Units_push_each_other_by_weight(int weight, int otherWeight, float distance, float x, float otherX)
    {
        var battle = new TestBattle(Frontal);
        var (first, second) = (Stand(battle, weight, 0), Stand(battle, otherWeight, distance));
        battle.Run(1);
        Assert.Equal(x, first.Position.x.ToFloat(), 0.01f);
        Assert.Equal(otherX, second.Position.x.ToFloat(), 0.01f);
    }

    private static KSQuorvexAI Stand(TestBattle battle, int weight, float x)
    {
        var unit = battle.Spawn(1, 0, new(0, 0));
        unit.Position = new(new FInt32(x), 0, new FInt32(-10.5f));
        battle.Sim.Units.AddAIToMap(unit, weight);
        return unit;
    }

    [Fact]
    public void Skipping_the_distant_changes_nothing()
    {
        var battle = new TestBattle();
        var dice = new Random(7);
        for (var field = 0; field < 300; field++)
        {
            var units = Enumerable.Range(0, dice.Next(2, 40)).Select(_ => battle.Spawn(2, 0, new(0, 0))).ToList();
            var byWeight = Enumerable.Range(0, 7).Select(_ => new UnitList(4)).ToArray();
            // From crowds to loose fields, all over the river and beyond the borders.
            var spread = dice.Next(1, 20);
            foreach (var unit in units)
            {
                unit.Position = new(Coordinate(dice, spread), 0, Coordinate(dice, spread));
                byWeight[dice.Next(0, 7)].AddFirst(unit);
            }
            if (dice.Next(3) == 0) units[0].Position = units[1].Position;
            var before = units.ConvertAll(unit => unit.Position);
            var withRiver = dice.Next(2) == 0;

            PlainCollisions.Resolve(battle.Sim, byWeight, withRiver);
            var expected = units.ConvertAll(unit => unit.Position);
            for (var i = 0; i < units.Count; i++)
                units[i].Position = before[i];
            new UnitCollisions(battle.Sim).Resolve(byWeight, withRiver);
            Assert.Equal(expected, units.ConvertAll(unit => unit.Position));
            foreach (var unit in units)
                battle.Sim.Units.RemoveAIFromMap(unit);
        }
    }

    private static FInt32 Coordinate(Random dice, int spread) => FInt32.CreateFromRawValue(dice.Next(-spread * 4096, spread * 4096));

    /// <summary>The rule as it reads, pair by pair on the units themselves.</summary>
    private static class PlainCollisions
    {
        public static void Resolve(BattleSim sim, UnitList[] byWeight, bool withRiver)
        {
            var config = sim.Content.Config;
            for (var key = 6; key >= 1; key--)
                for (var i = 0; i < byWeight[key].Count; i++)
                {
                    var a = byWeight[key][i];
                    for (var j = i + 1; j < byWeight[key].Count; j++)
                    {
                        var b = byWeight[key][j];
                        if (Push(config, a, b, out var reach, out var apart) is not { } direction) continue;
                        var half = (reach - apart.Magnitude) / new FInt32(2);
                        a.Position += direction * half;
                        b.Position += Negated(direction) * half;
                    }
                    if (withRiver)
                        foreach (var cell in sim.Content.Stage.River)
                        {
                            var apart = a.Position - sim.Grid.GridToFPoint(cell);
                            var reach = a.MaxColliderEdge + new FInt32(0.5f);
                            if (apart.MagnitudeSqu <= reach * reach)
                                a.Position += apart.Normalized * ((reach - apart.Magnitude) * new FInt32(config.CollisionCenterPush));
                        }
                    for (var lighter = key - 1; lighter >= 1; lighter--)
                        for (var j = 0; j < byWeight[lighter].Count; j++)
                        {
                            var b = byWeight[lighter][j];
                            if (Push(config, a, b, out var reach, out var apart) is { } direction)
                                b.Position += Negated(direction) * (reach - apart.Magnitude);
                        }
                    StayInside(sim, a);
                }
        }

        private static FVector3? Push(BattleConfig config, KSQuorvexAI a, KSQuorvexAI b, out FInt32 reach, out FVector3 apart)
        {
            apart = a.Position - b.Position;
            if (apart == FVector3.Zero) apart = new(FInt32.Quarter, 0, 0);
            reach = a.MaxColliderEdge + b.MaxColliderEdge;
            if (apart.MagnitudeSqu > reach * reach) return null;
            var side = new FVector3(
                new FInt32(-apart.z.ToFloat() * config.CollisionUnitPush), 0, new FInt32(apart.x.ToFloat() * config.CollisionUnitPush));
            return (apart + side).Normalized;
        }

        private static void StayInside(BattleSim sim, KSQuorvexAI unit)
        {
            var (x, z, edge) = (unit.Position.x.ToFloat(), unit.Position.z.ToFloat(), unit.MaxColliderEdge.ToFloat());
            (float X, float Z, float Offset)[] planes =
                [(1, 0, sim.Grid.Width * 0.5f), (-1, 0, sim.Grid.Width * 0.5f), (0, 1, sim.Grid.Height * 0.5f), (0, -1, sim.Grid.Height * 0.5f)];
            foreach (var plane in planes)
            {
                var distance = plane.X * x + plane.Z * z + plane.Offset;
                if (distance >= edge) continue;
                var amount = (edge - distance) * sim.Content.Config.CollisionBoundPush;
                unit.Position += new FVector3(new FInt32(plane.X * amount), 0, new FInt32(plane.Z * amount));
            }
        }

        private static FVector3 Negated(FVector3 vector) => new(-vector.x, -vector.y, -vector.z);
    }
}
