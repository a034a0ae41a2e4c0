namespace Quorvex.Battle;

/// <summary>Chooses the nearest target anew before each attack.</summary>
public sealed class KSSearchAttackLogic : KSAttackLogic
{
    internal override void DoLogic() => throw new NotImplementedException("F behaviour");
}
