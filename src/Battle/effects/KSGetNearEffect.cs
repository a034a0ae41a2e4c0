namespace Quorvex.Battle;

/// <summary>Pulls units towards the caster.</summary>
public sealed class KSGetNearEffect : KSEffect
{
    private FInt32 m_Time => Def.EffectCond1.Fixed;
    private int m_LimitWeight => Def.EffectCond2.Int;

    private protected override void DoAplyEffect(KSQuorvexAI target)
    {
        if (skill.OwnAI is not { } caster || !KSPushBackEffect.CanPush(target, m_LimitWeight)) return;
        var velocity = (caster.Position - target.Position) * new FInt32(1.4);
        KSPushBackEffect.Push(target, velocity, m_Time, KSCondLogic.CondType.PUSHBACK);
        // What is seen to pull stays as long.
        skill.projectileExpireTime = m_Time;
    }
}
