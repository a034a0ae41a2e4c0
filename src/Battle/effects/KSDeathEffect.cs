namespace Quorvex.Battle;

/// <summary>Kills units, dead ones included: each counts as a kill of the caster.</summary>
public sealed class KSDeathEffect : KSEffect
{
    private protected override void DoAplyEffect(KSQuorvexAI target)
    {
        skill.OwnAI?.GetLastHit();
        target.ChangeState(KSQuorvexAI.DeathStateID);
    }
}
