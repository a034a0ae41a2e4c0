/*
 * Makes the action for a unit card and carries it out: CardActions.Play takes and charges the
 * card, then the scene deploys it at the cell.
 */
namespace Quorvex.Battle;

/// <summary>A card becomes units.</summary>
public static class KSCardDeployAction
{
    public static KSLSAction Create(QXBattleData data, QXBattlePlayerID playerId, int cardId, int slot, Byte2 cell) =>
        CardActions.Create(data, KSLSAction.CardDeploy, playerId, cardId, slot, cell);

    internal static void Do(BattleSim sim, KSLSAction action)
    {
        var card = CardActions.Play(
            sim, action, KSLSAction.InvSig.InvCardDep, "[KSCardDeployAction] invalid ActionCard",
            "[KSCardDeployAction] invalid deploy, 'CardIndex' and 'CasterCard' not matched");
        // Play has already logged an unknown card, so nothing more is reported.
        if (card is not null) sim.Scene.CardDeploy(card, action.GridIndex, action.PlayerID);
    }
}
