namespace Battle.Tests;

public sealed class MovementEffectTests
{
    /// <summary>Where a fighter of weight 2 is half a second after a cast, from 4 units ahead of the caster, who stands at 0.</summary>
    [Theory]
    [InlineData("pushed", """ "EffectType": 6, "EffectCond1": "4", "EffectCond2": "2" """, 6)]
    [InlineData("too heavy to push", """ "EffectType": 6, "EffectCond1": "4", "EffectCond2": "1" """, 4)]
    [InlineData("pulled most of the way", """ "EffectType": 23, "EffectCond1": "0.5", "EffectCond2": "2" """, 1.2f)]
    public void Ahead(string what, string effect, float expected)
    {
        var battle = EffectBattle.Create(effect);
        var (caster, target) = (battle.Spawn(1, 0, new(4, 5)), battle.Spawn(2, 1, new(4, 9)));
        // It stands still by itself.
        target.ChangeState("FROZEN");
        caster.Cast(target, caster.Position);
        battle.Run(16);
        var offset = target.Position - caster.Position;
        Assert.True(MathF.Abs(offset.x.ToFloat()) < 0.05f && MathF.Abs(offset.z.ToFloat() - expected) < 0.05f, $"{what}: {offset}");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_drift_takes_the_caster_past_its_target_or_what_carries_that(bool rides)
    {
        var battle = EffectBattle.Create(""" "EffectType": 24, "EffectCond1": "90", "EffectCond2": "8", "EffectCond3": "0.25" """);
        var (caster, target) = (battle.Spawn(2, 0, new(4, 5)), battle.Spawn(1, 1, new(4, 9)));
        var from = caster.Position;
        if (rides)
        {
            battle.Spawn(1, 1, new(4, 9)).Companions.Seat(target, 0);
            target.Position = default;
        }
        caster.Cast(target);
        battle.Run(8);
        Assert.InRange((caster.Position - from - new FVector3(2, 0, 0)).Magnitude.ToFloat(), 0, 0.05f);
    }

    [Theory]
    [InlineData(2, 9, 20, 9, 20)]
    [InlineData(2, 0, 14, 0, 13)]
    [InlineData(3, 0, 14, 0, 14)]
    public void A_teleport_spares_those_who_cannot_fly_the_river(int unit, byte x, byte y, byte landX, byte landY)
    {
        var battle = EffectBattle.Create(""" "EffectType": 9 """);
        var target = battle.Spawn(unit, 1, new(4, 9));
        battle.Spawn(1, 0, new(4, 5)).Cast(target, battle.Sim.Grid.GridToFPoint(new(x, y)));
        Assert.Equal(new Byte2(landX, landY), battle.Sim.Grid.FPointToGrid(target.Position));
    }

    [Fact]
    public void A_raid_sends_units_to_the_point()
    {
        var battle = EffectBattle.Create(""" "EffectType": 10 """);
        var target = battle.Spawn(2, 0, new(4, 9));
        var goal = battle.Sim.Grid.GridToFPoint(new(9, 9));
        battle.Spawn(1, 0, new(4, 5)).Cast(target, goal);
        Assert.Equal((KSQuorvexAI.m_ForceMoveStateID, goal), (target.CurrentState!.m_StateID, target.Walk.PathEndPos));
    }
}
