namespace Quorvex.Battle;

/// <summary>Changes the unit's state when it casts one particular skill.</summary>
public sealed class KSCondCastCheckLogic : KSCondLogic
{
    public KSCondCastCheckLogic() => m_Type = CondType.CAST;

    public int m_SkillID { get; init; }

    internal override void CheckCondition(CondType type, int id)
    {
        if (id == m_SkillID) base.CheckCondition(type, id);
    }
}
