namespace Quorvex.Battle;

/// <summary>Turns a played card into its units, and casts the card's special skills on them.</summary>
internal static class KSDeployAgent
{
    public static void Depoly(BattleSim sim, QXBattleData.Card card, Byte2 cell, QXBattlePlayerID playerID) =>
        throw new NotImplementedException("D field");
}
