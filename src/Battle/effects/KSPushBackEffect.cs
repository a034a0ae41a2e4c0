namespace Quorvex.Battle;

/// <summary>Pushes units away from a point.</summary>
public sealed class KSPushBackEffect : KSEffect
{
    /// <summary>Units a second.</summary>
    private FInt32 m_Distance => Def.EffectCond1.Fixed;

    /// <summary>The heaviest unit that moves.</summary>
    private int m_LimitWeight => Def.EffectCond2.Int;

    private protected override void DoAplyEffect(KSQuorvexAI target)
    {
        if (!CanPush(target, m_LimitWeight)) return;
        // The skill's own point loses its height, for everything that still reads it.
        skill.targetPos = new(skill.targetPos.x, 0, skill.targetPos.z);
        var away = target.Position - skill.targetPos;
        if (away == FVector3.Zero && skill.OwnAI is { } caster) away = target.Position - caster.Position;
        Push(target, away.Normalized * m_Distance, FInt32.Half, KSCondLogic.CondType.PUSHBACK);
    }

    internal static bool CanPush(KSQuorvexAI unit, int heaviest) =>
        !unit.IsDeadOrWillDestroy && !unit.Companions.isPassenger && unit.mWeight <= heaviest;

    /// <summary>Sets a unit in motion; its state for that does the rest.</summary>
    internal static void Push(KSQuorvexAI unit, FVector3 velocity, FInt32 seconds, KSCondLogic.CondType reason)
    {
        unit.m_PushBackDir = velocity;
        unit.m_PushBackTime = seconds;
        unit.GlobalStateCheckCondition(reason, 0);
    }
}
