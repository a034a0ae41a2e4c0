/*
 * Carries a placement hint as an action; Do only passes slot and cell to the view and charges
 * nothing.
 */
namespace Quorvex.Battle;

/// <summary>Shows the partner where a card may go.</summary>
public static class KSCardShowDeployHintAction
{
    public static KSLSAction Create(QXBattleData data, QXBattlePlayerID playerId, int cardId, int slot, Byte2 cell) =>
        CardActions.Create(data, KSLSAction.CardShowDeployHint, playerId, cardId, slot, cell);

    internal static void Do(BattleSim sim, KSLSAction action)
    {
        // Only an empty slot is refused; CasterCard is not compared with the card found there.
        if (sim.Cards.GetPlayerCards(action.PlayerID.Index)[action.CardIndex] is null)
            sim.LogError("[KSCardShowDeployHintAction] invalid CardAction");
        else sim.View.HintAt(action.PlayerID.Index, action.CardIndex, action.GridIndex);
    }
}
