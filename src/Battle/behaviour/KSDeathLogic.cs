namespace Quorvex.Battle;

/// <summary>Dies, scores a fallen core, and leaves when the clip is over.</summary>
public sealed class KSDeathLogic : KSQXBaseLogic
{
    internal override void FirstDo() => throw new NotImplementedException("F behaviour");

    internal override void DoLogic() => throw new NotImplementedException("F behaviour");
}
