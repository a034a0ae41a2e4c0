namespace Quorvex.Battle;

/// <summary>Chooses the nearest target anew before each attack.</summary>
public sealed class KSSearchAttackLogic : KSAttackLogic
{
    private protected override void ChooseTarget()
    {
        var def = m_QXAI.Def;
        if (KSSearchMoveLogic.StandardSearchTarget(m_QXAI, mEnemySide, def.TargetsType, def.AirFire) is { } target
            && m_QXAI.CheckAttackRange(target, FInt32.Half))
            m_QXAI.SetTarget(target);
    }
}
