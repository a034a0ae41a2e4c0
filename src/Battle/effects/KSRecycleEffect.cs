namespace Quorvex.Battle;

/// <summary>Takes units from the battle without killing them.</summary>
public sealed class KSRecycleEffect : KSEffect
{
    private protected override void DoAplyEffect(KSQuorvexAI target) => Sim.Units.MarkDeadAI(target, destroy: true, recycle: true);
}
