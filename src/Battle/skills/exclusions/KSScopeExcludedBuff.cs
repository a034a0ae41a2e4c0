namespace Quorvex.Battle;

/// <summary>Keeps out units that carry one of some buffs.</summary>
public sealed class KSScopeExcludedBuff(int[] buffIDList) : KSScopeExcluded
{
    public override bool CheckExcluded(KSQuorvexAI unit)
    {
        foreach (var buff in buffIDList)
            if (unit.Buffs.HasBuff(buff))
                return true;
        return false;
    }
}
