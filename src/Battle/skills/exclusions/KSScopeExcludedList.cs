namespace Quorvex.Battle;

/// <summary>Keeps out whom any of its rules keeps out.</summary>
public sealed class KSScopeExcludedList(KSScopeExcluded[] list) : KSScopeExcluded
{
    public override bool CheckExcluded(KSQuorvexAI unit)
    {
        foreach (var rule in list)
            if (rule.CheckExcluded(unit))
                return true;
        return false;
    }
}
