namespace Quorvex.Battle;

/// <summary>The figures of a finished match; the client stores them.</summary>
public sealed record MatchResult(int MatchID, double BrilliantScore)
{
    /// <summary>How brilliant the win of the seat looking on was.</summary>
    public static MatchResult Of(BattleSim sim) => throw new NotImplementedException("C hands");
    public static bool HasLegendCardAppear(QXBattleData.Player player) => throw new NotImplementedException("C hands");
}
