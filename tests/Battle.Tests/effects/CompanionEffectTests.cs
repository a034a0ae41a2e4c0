namespace Battle.Tests;

/// <summary>Rides and links, with the scopes that find their units. Buff 50 marks vehicles or the first group, 51 the others.</summary>
public sealed class CompanionEffectTests
{
    private const string VehicleRecord = """
        , "Unit": { "6": { "UnitType": 2, "MinHP": 400, "Weight": 3 } }
        """;

    private const string Vehicle = """{ "units": { "6": { "kind": "troop", "radius": 0.5, "seats": 2 } } }""";

    /// <param name="passengers">The columns of units that want to ride; the vehicle stands in column 5.</param>
    [Theory]
    [InlineData("the nearest ride, the newer first", new[] { 9, 6, 4 }, "dc")]
    [InlineData("not all seats are taken", new[] { 6 }, "")]
    [InlineData("too far", new[] { 6, 12 }, "")]
    [InlineData("the vehicle would ride in itself", new[] { 6, 5 }, "")]
    public void Ride(string what, int[] passengers, string riders)
    {
        var battle = EffectBattle.Create(
            """ "EffectType": 15, "EffectCond1": "21", "EffectCond4": "20" """,
            """ "ScopeType": 8, "ScopeCond1": "5", "ScopeCond2": "50", "ScopeCond3": "51", "ScopeCond4": "1" """, VehicleRecord, Vehicle);
        var vehicle = battle.Spawn(6, 0, new(5, 5));
        vehicle.Mark(50);
        foreach (var column in passengers)
        {
            var unit = column == 5 ? vehicle : battle.Spawn(1, 0, new((byte)column, 5));
            unit.Mark(51);
        }
        vehicle.Cast();
        Assert.Equal((what, riders), (what, vehicle.Companions.Passengers.Select(rider => rider.Unit).Names()));
        Assert.Equal(riders.Length > 0, vehicle.Skills.GetSkill(KSUnitSkill.TRIGGER_ATTACK, 21) is not null);
        if (riders.Length == 0) return;
        Assert.Equal([0, 1], vehicle.Companions.Passengers.Select(rider => rider.Seat));
        Assert.Same(vehicle.Companions.Passengers[^1].Unit, vehicle.Companions.mSubstitute);
        Assert.All(vehicle.Companions.Passengers, rider => Assert.NotNull(rider.Unit.Skills.GetSkill(KSUnitSkill.TRIGGER_ATTACK, 20)));
        vehicle.Cast();
        Assert.Equal(2, vehicle.Companions.Passengers.Count);
    }

    [Fact]
    public void A_frozen_rider_gets_on_and_off_without_waking()
    {
        var battle = EffectBattle.Create(
            """ "EffectType": 15 """, """ "ScopeType": 8, "ScopeCond1": "5", "ScopeCond2": "50", "ScopeCond3": "51" """,
            """
            , "Unit": { "6": { "UnitType": 2, "MinHP": 400, "Weight": 3 }, "7": { "UnitType": 2, "MinHP": 400, "Weight": 3 } }
            """,
            """
            {
              "units": {
                "6": { "kind": "troop", "radius": 0.5, "seats": 1 },
                "7": {
                  "kind": "troop", "radius": 0.4,
                  "states": {
                    "RIDING": [{ "RideSearch": { "m_WaitingAttackState": "WAITING_ATTACK" } }],
                    "GLOBAL": [{ "Cond": { "m_Type": "RIDE", "m_NextState": "RIDING" } }, { "Cond": { "m_Type": "FROZEN", "m_NextState": "FROZEN" } }]
                  }
                }
              }
            }
            """);
        var (vehicle, rider) = (battle.Spawn(6, 0, new(5, 5)), battle.Spawn(7, 0, new(6, 5)));
        vehicle.Mark(50);
        rider.Mark(51);
        Assert.Equal("FROZEN, RIDING", AfterFreeze(() => vehicle.Cast()));
        Assert.Equal("FROZEN, SEARCH_MOVE", AfterFreeze(() => vehicle.Companions.UnloadPassenger()));

        string AfterFreeze(Action happens)
        {
            battle.Run(1);
            rider.Mark(53);
            happens();
            var frozen = rider.CurrentState!.m_StateID;
            battle.Run(34);
            return $"{frozen}, {rider.CurrentState!.m_StateID}";
        }
    }

    [Fact]
    public void Link_two_groups()
    {
        var battle = EffectBattle.Create(
            """ "EffectType": 16, "EffectCond1": "21", "EffectCond4": "21" """,
            """ "ScopeType": 10, "ScopeCond1": "5", "ScopeCond2": "50", "ScopeCond3": "2", "ScopeCond4": "51", "ScopeCond5": "1" """);
        KSQuorvexAI[] units = [battle.Spawn(1, 0, new(4, 5)), battle.Spawn(1, 0, new(5, 5)), battle.Spawn(1, 0, new(6, 5))];
        units[0].Mark(50);
        units[2].Mark(51);
        units[0].Cast();
        Assert.All(units, unit => Assert.Empty(unit.Companions.LinkAi));
        units[1].Mark(50);
        units[0].Cast();
        // The newest unit of a list comes first.
        Assert.Equal(["c", "c", "ba"], units.Select(unit => unit.Companions.LinkAi.Names()));
        Assert.All(units, unit => Assert.NotNull(unit.Skills.GetSkill(KSUnitSkill.TRIGGER_ATTACK, 21)));
    }

    [Theory]
    [InlineData("4", 4)]
    [InlineData("2", 13)]
    public void Release_links_in_place_or_at_a_point(string place, byte column)
    {
        var battle = EffectBattle.Create($""" "EffectType": 17, "EffectCond1": "{place}" """, """ "ScopeType": 0 """);
        var (caster, linked) = (battle.Spawn(2, 0, new(4, 5)), battle.Spawn(2, 0, new(4, 5)));
        caster.Companions.Link(linked);
        linked.Companions.Link(caster);
        caster.Cast();
        Assert.Empty(caster.Companions.LinkAi);
        Assert.Empty(linked.Companions.LinkAi);
        Assert.Equal(new Byte2(column, 5), battle.Sim.Grid.FPointToGrid(linked.Position));
    }
}
