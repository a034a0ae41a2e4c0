namespace Quorvex.Battle;

/// <summary>Slides the unit while it is pushed.</summary>
public sealed class KSPushBackLogic : KSQXBaseLogic
{
    internal override void FirstDo() => throw new NotImplementedException("F behaviour");

    internal override void DoLogic() => throw new NotImplementedException("F behaviour");
}
