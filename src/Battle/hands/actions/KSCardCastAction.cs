/*
 * Makes the action for a spell card and carries it out. Do has the card taken from the hand and
 * paid by CardActions.Play, then casts its skill from the side's start point to the cell.
 */
namespace Quorvex.Battle;

/// <summary>A card casts its spell.</summary>
public static class KSCardCastAction
{
    public static KSLSAction Create(QXBattleData data, QXBattlePlayerID playerId, int cardId, int slot, Byte2 cell) =>
        CardActions.Create(data, KSLSAction.CardCast, playerId, cardId, slot, cell);

    internal static void Do(BattleSim sim, KSLSAction action)
    {
        var card = CardActions.Play(
            sim, action, KSLSAction.InvSig.InvCardCast, "[KSCardCastAction] invalid CardAction",
            "[KSCardCastAction] invalid cast, 'CardIndex' and 'CasterCard' not matched");
        // Null means that the action names no card of the deck; a mere slot mismatch still yields
        // a card, which is cast.
        if (card is null) return;
        var target = sim.Grid.GridToFPoint(action.GridIndex);
        if (sim.Content.Skill(card.Def.CallID) is { } skill)
            new KSCardSkill(sim, skill, action.PlayerID, card).Cast(
                action.PlayerID, sim.Content.Stage.MagicStarts[action.PlayerID.Side], target);
        else sim.LogError($"[KSCardCastAction] card {card.CardID} has no skill {card.Def.CallID}");
        CardActions.CastSpecialSkills(sim, card, action.PlayerID, target);
    }
}
