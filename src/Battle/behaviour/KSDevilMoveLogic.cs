namespace Quorvex.Battle;

/// <summary>Follows the path that the unit was sent on, to its end.</summary>
public sealed class KSDevilMoveLogic : KSQXBaseLogic
{
    public string m_IdleState { get; init; } = "READY";

    internal override void DoLogic() => throw new NotImplementedException("F behaviour");
}
