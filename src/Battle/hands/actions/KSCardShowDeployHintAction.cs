namespace Quorvex.Battle;

/// <summary>Shows the partner where a card may go.</summary>
public static class KSCardShowDeployHintAction
{
    public static KSLSAction Create(QXBattleData data, QXBattlePlayerID playerId, int cardId, int slot, Byte2 cell) =>
        throw new NotImplementedException("C hands");

    internal static void Do(BattleSim sim, KSLSAction action) => throw new NotImplementedException("C hands");
}
