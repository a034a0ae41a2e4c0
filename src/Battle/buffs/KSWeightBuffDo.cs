namespace Quorvex.Battle;

/// <summary>Changes the weight.</summary>
public sealed class KSWeightBuffDo : KSBuffDo
{
    private int mWeight => Def.BuffCond1.Int;

    internal override void BuffDo() => File(mWeight);
    internal override void Reset() => File(mWeight);
    internal override void FinalDo() => File(Owner.Def.Weight);

    private void File(int weight)
    {
        if (!Owner.IsDeadOrWillDestroy) Sim.Units.AddAIToMap(Owner, weight);
    }
}
