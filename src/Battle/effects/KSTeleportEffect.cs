namespace Quorvex.Battle;

/// <summary>Moves units to a point at once.</summary>
public sealed class KSTeleportEffect : KSEffect
{
    private protected override void DoAplyEffect(KSQuorvexAI target) => target.PutDown(skill.targetPos);
}
