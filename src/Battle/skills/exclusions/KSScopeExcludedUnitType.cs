namespace Quorvex.Battle;

/// <summary>Keeps out units of some types, by codes that are one above those of the units.</summary>
public sealed class KSScopeExcludedUnitType(int[] typeList) : KSScopeExcluded
{
    public override bool CheckExcluded(KSQuorvexAI unit) => Array.IndexOf(typeList, (int)unit.UnitType + 1) >= 0;
}
