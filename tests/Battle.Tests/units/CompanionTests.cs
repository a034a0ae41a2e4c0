/*
 * Checks the ties between units: passengers in a vehicle, a substitute for it, and links. Seats
 * are filled and links made by hand, then a unit is marked dead, and the tests look at what is
 * left on the other units. Two further tests cover who may be seated and where a unit is put down.
 */
namespace Battle.Tests;

public sealed class CompanionTests
{
    /// <summary>
    /// Unit 110 is a troop with three seats, so it can be both vehicle and passenger. Buff 310 is
    /// the one that freezes.
    /// </summary>
    private static readonly BattleContent Content = TestContent.Build(
        """
        { "Unit": { "110": { "UnitType": 2, "MinHP": 100 } },
          "Buff": { "310": { "BuffType": 3, "BuffEffect": 11, "MinDurationTime": 9, "MaxDurationTime": 9 } } }
        """,
        """{ "units": { "110": { "kind": "troop", "radius": 0.5, "seats": 3 } } }""");

    private readonly TestBattle battle = new(Content);

    [Fact]
    public void A_vehicle_that_dies_puts_its_living_passengers_around_it()
    {
        var vehicle = battle.Spawn(110, 0, new(3, 5));
        var riders = Enumerable.Range(0, 3).Select(_ => battle.Spawn(110, 0, new(9, 9))).ToArray();
        var nested = battle.Spawn(2, 0, new(9, 9));
        for (var seat = 0; seat < 3; seat++)
            vehicle.Companions.Seat(riders[seat], seat);
        // A passenger inside a passenger: it must take its size and place from the outermost
        // vehicle, two levels up.
        riders[2].Companions.Seat(nested, 0);
        Assert.Equal((vehicle.MaxColliderEdge, vehicle.Position), (nested.MaxColliderEdge, nested.ProjectPoint));

        // Any passenger that goes ends the substitution, and its seat stays free.
        vehicle.Companions.SetSubstitute(riders[0]);
        battle.Sim.Units.MarkDeadAI(riders[1], destroy: false, recycle: false);
        Assert.Null(vehicle.Companions.mSubstitute);

        battle.Sim.Units.MarkDeadAI(vehicle, destroy: true, recycle: false);
        // The places are reckoned for three seats by seat number, so riders 0 and 2 get places 0
        // and 2, and nobody moves up into the free one.
        Assert.Equal(KSAIFormation.GetPosition(vehicle.Position, 3, 0, 0), riders[0].Position);
        Assert.Equal(KSAIFormation.GetPosition(vehicle.Position, 3, 2, 0), riders[2].Position);
        // The nested unit is freed as well and stands where its carrier was put.
        Assert.Equal(riders[2].Position, nested.Position);
        Assert.All([riders[0], riders[2], nested], rider => Assert.Equal((false, null), (rider.Companions.isPassenger, rider.Companions.mVehicle)));
        // The rider that died before the vehicle is not put down and stays where it was spawned.
        Assert.Equal(battle.Sim.Grid.GridToFPoint(new(9, 9)), riders[1].Position);
    }

    [Fact]
    public void Nobody_rides_in_himself_or_in_his_own_passenger()
    {
        var (outer, inner) = (battle.Spawn(110, 0, new(3, 5)), battle.Spawn(110, 0, new(4, 5)));
        Assert.False(outer.Companions.CanSeat(outer));
        Assert.True(outer.Companions.CanSeat(inner));
        outer.Companions.Seat(inner, 0);
        // Seating the outer one here would close a circle. The inner one, already seated, cannot
        // be seated a second time either.
        Assert.False(inner.Companions.CanSeat(outer));
        Assert.False(outer.Companions.CanSeat(inner));
    }

    [Fact]
    public void Walkers_are_put_down_beside_the_river()
    {
        var river = battle.Sim.Grid.GridToFPoint(new(8, 14));
        var (walker, flyer) = (battle.Spawn(2, 0, new(3, 5)), battle.Spawn(3, 0, new(3, 5)));
        walker.PutDown(river);
        flyer.PutDown(river);
        // The walker ends one cell before the river, at (8, 13), while the flyer may stay right
        // above it.
        Assert.Equal(new Byte2(8, 13), battle.Sim.Grid.FPointToGrid(walker.Position));
        Assert.Equal(river, flyer.Position);
    }

    [Fact]
    public void Links_end_on_both_sides()
    {
        var units = Enumerable.Range(0, 3).Select(i => battle.Spawn(2, 0, new((byte)i, 5))).ToArray();
        // Link is called from both ends, and once by a unit on itself. The death of unit 0 must
        // clear all of these, its own list included.
        units[0].Companions.Link(units[0]);
        units[0].Companions.Link(units[1]);
        units[0].Companions.Link(units[2]);
        units[1].Companions.Link(units[0]);
        units[2].Companions.Link(units[0]);
        units[2].Buffs.BindBUFF(310, null, 1, FInt32.One);
        battle.Sim.Units.MarkDeadAI(units[0], destroy: true, recycle: false);
        Assert.All(units, unit => Assert.Empty(unit.Companions.LinkAi));
        // Freed units go on, but for a frozen one.
        Assert.Equal((KSQuorvexAI.SearchMoveStateID, "FROZEN"), (units[1].CurrentState!.m_StateID, units[2].CurrentState!.m_StateID));
    }
}
