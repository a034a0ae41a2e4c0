namespace Quorvex.Battle;

/// <summary>Keeps units out of a scope. Part of the content, so it holds no state. This kind keeps nobody out.</summary>
public class KSScopeExcluded
{
    public enum Type { NONE, UNIT_TYPE, BUFF, LIST }

    /// <summary>True keeps the unit out.</summary>
    public virtual bool CheckExcluded(KSQuorvexAI unit) => false;
}
