namespace Quorvex.Battle;

/// <summary>A race card is played, the human one onto a card.</summary>
public static class KSRaceCastAction
{
    /// <param name="cardId">The card that it was dropped on; 0 for none.</param>
    public static KSLSAction Create(QXBattleData data, QXBattlePlayerID playerId, int cardId, Byte2 cell) =>
        throw new NotImplementedException("C hands");

    internal static void Do(BattleSim sim, KSLSAction action) => throw new NotImplementedException("C hands");
}
