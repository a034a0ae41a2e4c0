global using static Quorvex.Battle.StoredUnit;

namespace Quorvex.Battle;

public static class StoredUnit
{
    /// <summary>
    /// What a stored reference to a unit stands for: none once the unit was removed. Every field and list that outlives
    /// a frame is read through this.
    /// </summary>
    public static KSQuorvexAI? Live(KSQuorvexAI? unit) => unit is { Removed: false } ? unit : null;
}
