namespace Quorvex.Battle;

/// <summary>Takes the partner's hint away.</summary>
public static class KSCardHideDeployHintAction
{
    public static KSLSAction Create(QXBattleData data, QXBattlePlayerID playerId, int cardId, int slot, Byte2 cell) =>
        throw new NotImplementedException("C hands");

    internal static void Do(BattleSim sim, KSLSAction action) => throw new NotImplementedException("C hands");
}
