namespace Quorvex.Battle;

/// <summary>A vehicle and its passengers.</summary>
public sealed class KSSkillRideScope : KSSkillScope
{
    private FInt32 mRadiusSqu => Def.ScopeCond1.Fixed * Def.ScopeCond1.Fixed;
    private int mVehicleBuffID => Def.ScopeCond2.Int;
    private int mPassengerBuffID => Def.ScopeCond3.Int;

    public KSQuorvexAI? Vehicle { get; private set; }

    /// <summary>By seat of the vehicle.</summary>
    public List<KSQuorvexAI> Passengers { get; } = [];

    /// <summary>True when every seat of the vehicle found its passenger.</summary>
    internal override bool DoScope()
    {
        Passengers.Clear();
        using var near = Sim.Pools.Units.Rent();
        AddNear(near, skill.targetPos, mRadiusSqu);
        Vehicle = null;
        // The last one counts: those on the ground before flyers.
        for (var i = 0; i < near.Count; i++)
            if (near[i].Buffs.HasBuff(mVehicleBuffID))
                Vehicle = near[i];
        if (Vehicle is not { Companions.MountPoints: > 0 } vehicle) return false;

        near.Clear();
        AddNear(near, vehicle.Position, mRadiusSqu);
        StableSort.Sort(near, new QXDistanceComparer(vehicle.Position, nearestFirst: true));
        for (var i = 0; i < near.Count && Passengers.Count < vehicle.Companions.MountPoints; i++)
            if (!near[i].Companions.isPassenger && near[i].Buffs.HasBuff(mPassengerBuffID))
                Passengers.Add(near[i]);
        return Passengers.Count == vehicle.Companions.MountPoints;
    }

    internal override void Visit<V>(ref V v)
    {
        base.Visit(ref v);
        v.Value(nameof(Vehicle), Vehicle);
        v.Values(nameof(Passengers), Passengers);
    }
}
