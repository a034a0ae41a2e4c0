namespace Quorvex.Battle;

/// <summary>Tells the server that the match is over.</summary>
public static class KSMatchOverAction
{
    public static KSLSAction Create() => new() { ActionType = KSLSAction.MatchOver };
}
