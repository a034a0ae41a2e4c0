namespace Quorvex.Battle;

/// <summary>Summons units.</summary>
public sealed class KSSummonEffect : KSEffect
{
    /// <summary>Where units come, and where released links are put down.</summary>
    public enum SUMMON_POS_TYPE { POS_ORIGIN, POS_BOSS, POS_SYMMETRY_AXIS, POS_TARGET_POS, POS_NONE, POS_SCOPE_ORIGIN }

    internal enum HEALTH { OWN, SHARE_OF_CASTER, AS_CASTER }

    private int m_TiggerProb => Def.EffectCond2.Int;
    private int m_Amount => Def.EffectCond3.Int;
    private SUMMON_POS_TYPE m_PosType => (SUMMON_POS_TYPE)Def.EffectCond4.Int;
    private HEALTH m_HPType => (HEALTH)Def.EffectCond5.Int;
    private FInt32 m_DelopyTime => Def.EffectCond6.Fixed;

    /// <summary>From the first value at the card's lowest level to the second at its highest.</summary>
    private int m_SummonLevel =>
        (Def.LevelValue1 + (Def.LevelValue2 - Def.LevelValue1) * skill.levelRatio + FInt32.Half).ToInt();

    internal override void DoEffect()
    {
        if (!Sim.Data.NextProb(m_TiggerProb)) return;
        Sim.Scene.UnitSummon(
            skill.PlayerID, Def.EffectCond1.Int, m_SummonLevel, Def.LevelValue2.ToInt(), GetSummonGrid(), m_Amount, m_DelopyTime,
            HPTypeSetting);
    }

    internal override void DoEffect(KSQuorvexAI? target) => DoEffect();

    /// <summary>The point that a position type names for a skill; its scope's point for every other type.</summary>
    internal static FVector3 PointOf(KSSkill skill, SUMMON_POS_TYPE type)
    {
        switch (type)
        {
            case SUMMON_POS_TYPE.POS_ORIGIN:
                return skill.OwnAI?.SummonPoint ?? skill.scope.TargetPos;
            case SUMMON_POS_TYPE.POS_SYMMETRY_AXIS:
                var origin = PointOf(skill, SUMMON_POS_TYPE.POS_ORIGIN);
                return new(-origin.x, origin.y, origin.z);
            case SUMMON_POS_TYPE.POS_BOSS:
                return skill.Sim.Grid.GridToFPoint(skill.Sim.Scene.DevilStartPos[skill.PlayerID.Index]);
            case SUMMON_POS_TYPE.POS_TARGET_POS:
                return skill.targetPos;
            default:
                return skill.scope.TargetPos;
        }
    }

    private Byte2 GetSummonGrid()
    {
        if (m_PosType == SUMMON_POS_TYPE.POS_NONE) Sim.LogError("PosType is invalid");
        return m_PosType is SUMMON_POS_TYPE.POS_NONE or < 0 or > SUMMON_POS_TYPE.POS_SCOPE_ORIGIN
            ? default
            : Sim.Grid.FPointToGrid(PointOf(skill, m_PosType));
    }

    /// <summary>Hands the caster's health over, and has the guards of a walking core follow it.</summary>
    private void HPTypeSetting(KSQuorvexAI unit)
    {
        if (m_HPType == HEALTH.OWN || skill.OwnAI is not { } caster) return;
        var (own, from) = (unit.HP, caster.HP);
        if (m_HPType is HEALTH.SHARE_OF_CASTER or HEALTH.AS_CASTER)
        {
            var health = from.m_Current;
            if (m_HPType == HEALTH.AS_CASTER) own.m_Maxmal = from.m_Maxmal;
            else health = (int)(float)((float)from.m_Current / from.m_Maxmal * own.m_Maxmal);
            own.m_Current = Math.Min(Math.Max(health, 0), own.m_Maxmal);
            unit.ResetPredictHp();
        }
        if (unit.Def.Race == KSGlobalEnum.CARD_RACE.DEVIL && caster.Def.Race == KSGlobalEnum.CARD_RACE.DEVIL
            && caster.IsIn<KSDevilMoveLogic>())
            unit.ForceMove(caster.Walk.PathEndPos);
    }
}
