namespace Quorvex.Battle;

/// <summary>Takes the partner's hint away.</summary>
public static class KSCardHideDeployHintAction
{
    public static KSLSAction Create(QXBattleData data, QXBattlePlayerID playerId, int cardId, int slot, Byte2 cell) =>
        CardActions.Create(data, KSLSAction.CardHideDeployHint, playerId, cardId, slot, cell);

    // The card may have left its slot by now, so only the slot counts.
    internal static void Do(BattleSim sim, KSLSAction action)
    {
        if (action.CardIndex >= QXBattleCardSystem.INVALID_CARD_INDEX)
            sim.LogError("[KSCardHideDeployHintAction] invalid CardAction");
        else sim.View.HintGone(action.PlayerID.Index, action.CardIndex);
    }
}
