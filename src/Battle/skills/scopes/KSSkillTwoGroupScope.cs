namespace Quorvex.Battle;

/// <summary>Two groups of units, to be linked with each other.</summary>
public sealed class KSSkillTwoGroupScope : KSSkillScope
{
    private FInt32 mRadiusSqu => Def.ScopeCond1.Fixed * Def.ScopeCond1.Fixed;
    private int mBuffAID => Def.ScopeCond2.Int;
    private int mCountA => Def.ScopeCond3.Int;
    private int mBuffBID => Def.ScopeCond4.Int;
    private int mCountB => Def.ScopeCond5.Int;

    public List<KSQuorvexAI> GroupA { get; } = [];
    public List<KSQuorvexAI> GroupB { get; } = [];

    /// <summary>True when both groups are complete. A unit with both marks is in both.</summary>
    internal override bool DoScope()
    {
        GroupA.Clear();
        GroupB.Clear();
        using var near = Sim.Pools.Units.Rent();
        AddNear(near, skill.targetPos, mRadiusSqu);
        for (var i = 0; i < near.Count; i++)
        {
            if (near[i].Companions.isPassenger) continue;
            if (GroupA.Count < mCountA && near[i].Buffs.HasBuff(mBuffAID)) GroupA.Add(near[i]);
            if (GroupB.Count < mCountB && near[i].Buffs.HasBuff(mBuffBID)) GroupB.Add(near[i]);
        }
        return GroupA.Count == mCountA && GroupB.Count == mCountB;
    }

    internal override void Visit<V>(ref V v)
    {
        base.Visit(ref v);
        v.Values(nameof(GroupA), GroupA);
        v.Values(nameof(GroupB), GroupB);
    }
}
