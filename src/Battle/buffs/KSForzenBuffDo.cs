namespace Quorvex.Battle;

/// <summary>Freezes the unit.</summary>
public sealed class KSForzenBuffDo : KSBuffDo
{
    internal override void BuffDo()
    {
        if (Owner.IsDeadOrWillDestroy) return;
        Owner.GlobalStateCheckCondition(KSCondLogic.CondType.FROZEN, 0);
        KSSkillCheckLogic.Switch(Owner, false);
        Sim.View.Frozen(Owner, true);
    }

    /// <summary>The last ice to melt sets the unit free.</summary>
    internal override void FinalDo()
    {
        if (Owner.IsDeadOrWillDestroy || Owner.Buffs.HasBuffWithType(KSQXBuff.BUFF_EFFECT.FROZEN)) return;
        KSSkillCheckLogic.Switch(Owner, true);
        Sim.View.Frozen(Owner, false);
        Owner.ChangeState(Owner.m_StandardStateID);
    }
}
