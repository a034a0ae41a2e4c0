namespace Quorvex.Battle;

/// <summary>Sends units walking to a point.</summary>
public sealed class KSRaidEffect : KSEffect
{
    private protected override void DoAplyEffect(KSQuorvexAI target)
    {
        if (!target.IsDeadOrWillDestroy) target.ForceMove(Sim.Grid.FPointToGrid(skill.targetPos));
    }
}
