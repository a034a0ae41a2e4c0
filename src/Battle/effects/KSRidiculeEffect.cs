namespace Quorvex.Battle;

/// <summary>Forces units to attack the caster.</summary>
public sealed class KSRidiculeEffect : KSEffect
{
    private protected override void DoAplyEffect(KSQuorvexAI target)
    {
        if (target.IsDeadOrWillDestroy) return;
        target.SetHiTarget(skill.OwnAI);
        Sim.View.Taunted(target);
    }
}
