namespace Quorvex.Battle;

/// <summary>Has the caster dash past its target.</summary>
public sealed class KSDriftEffect : KSEffect
{
    private FInt32 m_Angle => Def.EffectCond1.Fixed;

    /// <summary>Units a second.</summary>
    private FInt32 m_Distance => Def.EffectCond2.Fixed;
    private FInt32 m_Seconds => Def.EffectCond3.Fixed;

    /// <summary>Only the first target counts.</summary>
    internal override void DoEffect()
    {
        if (skill.scope.TargetList.Count > 0) DoAplyEffect(skill.scope.TargetList[0]);
    }

    private protected override void DoAplyEffect(KSQuorvexAI target)
    {
        if (target.IsDeadOrWillDestroy || skill.OwnAI is not { } caster) return;
        var ahead = target.Companions.Carrier.Position - caster.Position;
        if (ahead == FVector3.Zero) return;
        caster.FacingTo(target);
        var velocity = (Rotation.AboutVertical(m_Angle.ToFloat()) * ahead).Normalized * m_Distance;
        KSPushBackEffect.Push(caster, velocity, m_Seconds, KSCondLogic.CondType.DRIFT);
    }
}
