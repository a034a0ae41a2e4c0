namespace Quorvex.Battle;

/// <summary>Looks for a target and walks or flies to it.</summary>
public sealed class KSSearchMoveLogic : KSQXBaseLogic
{
    public string m_WaitingAttackState { get; init; } = "WAITING_ATTACK";

    /// <summary>The target that a unit would choose by itself, or none.</summary>
    public static KSQuorvexAI? StandardSearchTarget(
        KSQuorvexAI unit, int targetSide, KSGlobalEnum.UNIT_TARGET targetType, KSGlobalEnum.UNIT_ATTACK airFire) =>
        throw new NotImplementedException("F behaviour");

    internal override void DoLogic() => throw new NotImplementedException("F behaviour");
}
