namespace Battle.Tests;

/// <summary>The search takes short cuts. It must find the same unit and the same distance as the plain rule.</summary>
public sealed class TargetSearchTests
{
    private static readonly BattleContent Content = TestContent.Build(
        """
        { "Unit": {
            "101": { "UnitType": 2, "MinHP": 100, "MaxRange": 3.5, "MinRange": 1.5, "AlertRange": 5 },
            "102": { "UnitType": 2, "MinHP": 100, "MaxRange": 0.2, "AlertRange": 0.3 },
            "103": { "UnitType": 2, "MinHP": 100, "AlertRange": 30 } } }
        """,
        """
        { "units": {
            "101": { "kind": "troop", "radius": 0.5 },
            "102": { "kind": "troop", "radius": 0.05 },
            "103": { "kind": "troop", "radius": 1.5 } } }
        """);

    [Fact]
    public void Finds_what_the_plain_rule_finds()
    {
        var random = new KSRandom(5);
        for (var field = 0; field < 40; field++)
        {
            var battle = new TestBattle(Content);
            for (var i = 0; i < 40; i++)
            {
                var unit = battle.Spawn(random.NextItem([2, 3, 101, 102, 103]), i & 1, new(9, 9));
                // Some share a place or a line, so that equal distances come up.
                unit.Position = new(Coordinate(random, 18), 0, Coordinate(random, 30));
                if (random.Next(5) == 0) unit.UnderLockOn(null, 1000);
            }
            var units = battle.Sim.Units;
            foreach (var unit in battle.Sim.Units.AIUnitTypeMap(0, KSGlobalEnum.UNIT_TYPE.ARMY).OldestFirst)
                for (var tests = 0; tests < 4; tests++)
                {
                    var (alert, attack) = ((tests & 1) != 0, (tests & 2) != 0);
                    var (closest, expectedClosest) = (FInt32.MaxValue, FInt32.MaxValue);
                    KSQuorvexAI? found = null, expected = null;
                    foreach (var move in new[] { KSGlobalEnum.UNIT_MOVE_TYPE.GROUND, KSGlobalEnum.UNIT_MOVE_TYPE.FLY })
                    {
                        found = unit.SearchTarget(units.AIMoveTypeMap(1, move), ref closest, found, alert, attack);
                        expected = Plain(unit, units.AIMoveTypeMap(1, move), ref expectedClosest, expected, alert, attack);
                    }
                    Assert.Same(expected, found);
                    Assert.Equal(expectedClosest, closest);
                }
        }
    }

    private static FInt32 Coordinate(KSRandom random, int size) =>
        random.Next(3) == 0 ? random.Next(size) - size / 2 : FInt32.CreateFromRawValue(random.Next(size * 4096) - size * 2048);

    private static KSQuorvexAI? Plain(
        KSQuorvexAI self, UnitList units, ref FInt32 closest, KSQuorvexAI? best, bool testAlert, bool testAttack)
    {
        for (var i = 0; i < units.Count; i++)
        {
            var unit = units[i];
            if (!unit.IsCanBeTarget) continue;
            var (distance, radii) = (FVector3.DistanceSquXZ(unit.Position, self.Position), self.MaxColliderEdge + unit.MaxColliderEdge);
            var alert = self.Def.AlertRange + radii;
            if (testAlert && distance > alert * alert) continue;
            if (testAttack && !IsInRange(self.Def, distance, radii)) continue;
            var reach = closest + radii;
            if (closest != FInt32.MaxValue && distance > reach * reach) continue;
            best = unit;
            closest = FInt32.Max(FInt32.Sqrt(distance) - radii, FInt32.Zero);
        }
        return best;
    }

    private static bool IsInRange(UnitDef def, FInt32 distance, FInt32 radii)
    {
        if (def.MaxRange == 0) return false;
        var max = def.MaxRange + radii - FInt32.Half;
        if (distance > max * max) return false;
        var min = def.MinRange + radii + FInt32.Half;
        return def.MinRange == 0 || distance > min * min;
    }
}
