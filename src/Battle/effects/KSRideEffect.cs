namespace Quorvex.Battle;

/// <summary>Seats passengers on a vehicle.</summary>
public sealed class KSRideEffect : KSEffect
{
    /// <summary>The last passenger takes the vehicle's damage, or fills its fusion bar.</summary>
    private bool IsSubstitute => skill.Def.ScopeCond4.Text == "1";
    private bool IsFusionPartner => skill.Def.ScopeCond5.Text == "1";

    internal override void DoEffect()
    {
        if (skill.scope is not KSSkillRideScope scope)
        {
            Sim.LogError("Scope Type Not Match");
            return;
        }
        if (scope.Vehicle is not { } vehicle || scope.Passengers.Count != vehicle.Companions.MountPoints) return;
        using var passengers = Sim.Pools.Units.Copy(scope.Passengers);
        for (var seat = 0; seat < passengers.Count; seat++)
            if (!vehicle.Companions.CanSeat(passengers[seat]))
                return;

        for (var seat = 0; seat < passengers.Count; seat++)
        {
            var rider = passengers[seat];
            vehicle.Companions.Seat(rider, seat);
            if (IsSubstitute) vehicle.Companions.SetSubstitute(rider);
            if (IsFusionPartner) vehicle.Companions.SetFusionSPAI(rider);
            rider.GlobalStateCheckCondition(KSCondLogic.CondType.RIDE, 0);
            // It has its seat now, but only the thaw wakes it there.
            if (rider.Buffs.HasBuffWithType(KSQXBuff.BUFF_EFFECT.FROZEN)) rider.GlobalStateCheckCondition(KSCondLogic.CondType.FROZEN, 0);
            rider.Skills.CreateSkill(Def.EffectCond4.Int);
            rider.Skills.CreateSkill(Def.EffectCond5.Int);
            rider.Skills.CreateSkill(Def.EffectCond6.Int);
        }
        vehicle.Skills.CreateSkill(Def.EffectCond1.Int);
        vehicle.Skills.CreateSkill(Def.EffectCond2.Int);
        vehicle.Skills.CreateSkill(Def.EffectCond3.Int);
    }

    internal override void DoEffect(KSQuorvexAI? target) => DoEffect();
}
