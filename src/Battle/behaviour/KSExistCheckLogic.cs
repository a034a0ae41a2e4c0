namespace Quorvex.Battle;

/// <summary>Wears down units that last only for a time.</summary>
public sealed class KSExistCheckLogic : KSQXBaseLogic
{
    internal override void DoLogic() => throw new NotImplementedException("F behaviour");
}
