namespace Quorvex.Battle;

/// <summary>Base of the units' logics: tells the view its moments.</summary>
public abstract class KSQXBaseLogic : KSBehavior
{
    [Cache] public KSQuorvexAI m_QXAI { get; private set; } = null!;
    protected BattleSim Sim => m_QXAI.Sim;

    /// <summary>The side that the unit fights.</summary>
    protected int mEnemySide => m_QXAI.Side ^ 1;

    /// <summary>How long the state's clip runs. It is no matter of looks: many logics leave the state with it.</summary>
    private protected FInt32 ClipLength => m_State.Def.ClipLength;
    private protected bool IsFrozen => m_QXAI.Buffs.HasBuffWithType(KSQXBuff.BUFF_EFFECT.FROZEN);

    internal override void Register(KSQuorvexAI unit, KSState state)
    {
        base.Register(unit, state);
        m_QXAI = unit;
    }

    internal override void FirstDo() => Sim.View.LogicCue(this, Cue.FIRST_DO);

    internal override void FinalDo()
    {
        Sim.View.LogicCueStop(this);
        Sim.View.LogicCue(this, Cue.FINAL_DO);
    }

    internal override void WillBeDestroy() => Sim.View.LogicCueStop(this);

    /// <summary>A passenger is where its vehicle is.</summary>
    private protected void FollowVehicle()
    {
        if (m_QXAI.Companions.isPassenger && Live(m_QXAI.Companions.mVehicle) is { } vehicle) m_QXAI.Position = vehicle.Position;
    }

    /// <summary>The unit's target, which it lets go once that can no longer be fought.</summary>
    private protected KSQuorvexAI? FightableTarget()
    {
        var target = Live(m_QXAI.Target);
        if (target is null or { IsCanBeTarget: true }) return target;
        m_QXAI.SetTarget(null);
        return null;
    }
}
