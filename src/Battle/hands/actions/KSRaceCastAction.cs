namespace Quorvex.Battle;

/// <summary>A race card is played, the human one onto a card.</summary>
public static class KSRaceCastAction
{
    /// <param name="cardId">The card that it was dropped on; 0 for none.</param>
    public static KSLSAction Create(QXBattleData data, QXBattlePlayerID playerId, int cardId, Byte2 cell) => new()
    {
        ActionType = KSLSAction.RaceCast,
        PlayerID = playerId,
        CasterCard = data.ToActionCard(playerId.Index, cardId),
        HasCard = cardId != 0,
        GridIndex = cell,
    };

    internal static void Do(BattleSim sim, KSLSAction action)
    {
        var seat = action.PlayerID.Index;
        var hand = sim.Cards.GetPlayerCards(seat);
        hand.Played(QXBattleCardSystem.RACE_CARD_INDEX);
        if (hand.RaceCard is not { Card: var card } raceCard)
        {
            sim.LogError("[KSRaceCastAction] Race card not exists");
            return;
        }
        var target = action.HasCard ? sim.Data.GetCardWithAction(seat, action.CasterCard) : null;
        if (action.HasCard && target is null)
        {
            sim.LogError("[KSRaceCastAction] Invalid ActionCard");
            return;
        }
        sim.Cards.DropCardSuccess(seat, QXBattleCardSystem.RACE_CARD_INDEX);

        var to = sim.Grid.GridToFPoint(action.GridIndex);
        if (sim.Content.Skill(card.Def.CallID) is { } skill)
            new KSRaceSkill(sim, skill, action.PlayerID, card, target?.CardID ?? 0).Cast(
                action.PlayerID, sim.Content.Stage.MagicStarts[action.PlayerID.Side], to);
        else sim.LogError($"[KSRaceCastAction] card {card.CardID} has no skill {card.Def.CallID}");
        CardActions.CastSpecialSkills(sim, card, action.PlayerID, to);

        // The human race card waits for the card set aside; without one it starts again at once.
        if (sim.Data.Players[seat].Race == KSGlobalEnum.RACE_TYPE.HUMAN && hand.AmbushCard is null) raceCard.StartCooldown();
    }
}
