namespace Quorvex.Battle;

/// <summary>A card becomes units.</summary>
public static class KSCardDeployAction
{
    public static KSLSAction Create(QXBattleData data, QXBattlePlayerID playerId, int cardId, int slot, Byte2 cell) =>
        throw new NotImplementedException("C hands");

    internal static void Do(BattleSim sim, KSLSAction action) => throw new NotImplementedException("C hands");
}
