namespace Quorvex.Battle;

/// <summary>Hurts units, and announces the damage of hits under way.</summary>
public sealed class KSDamageEffect : KSEffect
{
    internal enum AMOUNT { BY_LEVEL, FIXED, BY_DISTANCE }

    private int m_EffectValue;

    /// <summary>A text that is no number means none of them.</summary>
    private AMOUNT m_Amount => Def.EffectCond1.IsInt ? (AMOUNT)Def.EffectCond1.Int : (AMOUNT)(-1);

    /// <summary>The amount is a number of the target's whole lives. By distance it must be set, or there is no damage.</summary>
    private bool IsSwitchedOn => Def.EffectCond2.Text == "1";

    internal override void Initial(EffectDef def, KSSkill skill)
    {
        base.Initial(def, skill);
        m_EffectValue = m_Amount switch
        {
            AMOUNT.BY_LEVEL => (def.LevelValue1 * FInt32.Pow(FInt32.One + def.LevelValue2, skill.level - 1)).ToInt(),
            AMOUNT.FIXED => def.EffectCond3.Int,
            _ => 0,
        };
    }

    internal override void DoPredict(KSQuorvexAI target) => target.UnderLockOn(skill.OwnAI, GetDamage(target, skill.OwnAI));

    /// <summary>The damage to a target, without doing it.</summary>
    public int GetDamage(KSQuorvexAI target, KSQuorvexAI? caster)
    {
        var damage = m_Amount == AMOUNT.BY_DISTANCE ? DistanceDamage(target, caster)
            : IsSwitchedOn ? target.HP.m_Maxmal * m_EffectValue
            : m_EffectValue;
        return target.UnitType == KSGlobalEnum.UNIT_TYPE.CORE ? FInt32.FloorToInt(damage * Def.TowerDamageMultiplier) : damage;
    }

    private protected override void DoAplyEffect(KSQuorvexAI target)
    {
        if (!target.IsDeadOrWillDestroy) target.UnderAttack(skill.OwnAI, GetDamage(target, skill.OwnAI), forced: false);
    }

    private int DistanceDamage(KSQuorvexAI target, KSQuorvexAI? caster)
    {
        if (!IsSwitchedOn || caster is null) return 0;
        var distance = FVector3.DistanceXZ(target.Position, caster.Position);
        var factor = FInt32.Min(FInt32.Pow(distance, Def.EffectCond3.Fixed.ToInt()), Def.EffectCond4.Fixed);
        return FInt32.FloorToInt(caster.Level * factor);
    }
}
