namespace Quorvex.Battle;

/// <summary>Where the units of a group stand around their middle.</summary>
public static class KSAIFormation
{
    public static FVector3 GetPosition(FVector3 centre, int count, int index, int side) => throw new NotImplementedException("D field");
}
