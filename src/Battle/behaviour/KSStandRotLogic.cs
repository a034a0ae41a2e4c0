namespace Quorvex.Battle;

/// <summary>Faces the enemy's side at first.</summary>
public sealed class KSStandRotLogic : KSQXBaseLogic
{
    internal override void DoLogic() => throw new NotImplementedException("F behaviour");
}
