using Characteristic = Quorvex.KSGlobalEnum.UNIT_CHARACTERISTIC;

namespace Quorvex.Battle;

/// <summary>Plays the unit that answers an enemy best, where that one is.</summary>
public sealed class QXStrUsageDynamicUnit : QXStrUsageDynamicSpell
{
    private const int Answers = 1000, OutOfReach = 100;

    internal QXStrUsageDynamicUnit(QXStrategy strategy, StrategyUsageDef def) : base(strategy, def) { }

    private protected override int CalculateCardScore(QXBattleData.Card card, out FVector3 point)
    {
        point = default;
        if (card.Def.AISpecialRule == 0 || AI.Sim.Content.Unit(card.Def.CallID) is not { } unit) return NoScore;
        using var targets = AI.Sim.Pools.Units.Rent();
        UnitSearch.CollectEnemies(AI, targets, card.Def.DeployRule, unit.AirFire == KSGlobalEnum.UNIT_ATTACK.FLY_GROUND);
        StableSort.Sort(targets, new QXThreatComparer(), AI.RandomTie);
        var best = NoScore;
        for (var i = 0; i < targets.Count; i++)
        {
            var score = CalculateCharacteristicScore(unit, targets[i].Def);
            if (score <= best) continue;
            best = score;
            point = targets[i].Position;
        }
        return best;
    }

    /// <summary>How well a unit answers another by their kinds; being out of its reach in the air helps.</summary>
    internal static int CalculateCharacteristicScore(UnitDef unit, UnitDef target)
    {
        if (target.Characteristic == Characteristic.SP_UNIT) return NoScore;
        if (IsOutOfReach(target, unit)) return NoScore;
        var answers = (target.Characteristic, unit.Characteristic) is
            (Characteristic.SINGLE_ATTACKER, Characteristic.MULTI_UNIT)
            or (Characteristic.SINGLE_TANK, Characteristic.MULTI_UNIT or Characteristic.SINGLE_ATTACKER)
            or (Characteristic.MULTI_UNIT, Characteristic.AREA_ATTACKER)
            or (Characteristic.AREA_ATTACKER, Characteristic.SINGLE_ATTACKER or Characteristic.SINGLE_TANK);
        return (answers ? Answers : NoScore) + (IsOutOfReach(unit, target) ? OutOfReach : 0);
    }

    private static bool IsOutOfReach(UnitDef unit, UnitDef attacker) =>
        unit.FlyUnit == KSGlobalEnum.UNIT_MOVE_TYPE.FLY && attacker.AirFire != KSGlobalEnum.UNIT_ATTACK.FLY_GROUND;
}
