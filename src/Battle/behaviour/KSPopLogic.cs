namespace Quorvex.Battle;

/// <summary>Plays the entry of the unit, then lets it go.</summary>
public sealed class KSPopLogic : KSQXBaseLogic
{
    public string m_NextState { get; init; } = "SEARCH_MOVE";

    internal override void FirstDo() => throw new NotImplementedException("F behaviour");

    internal override void DoLogic() => throw new NotImplementedException("F behaviour");
}
