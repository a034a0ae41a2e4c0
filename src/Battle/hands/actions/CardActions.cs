using Card = Quorvex.Battle.QXBattleData.Card;

namespace Quorvex.Battle;

/// <summary>What the actions that play a card have in common.</summary>
internal static class CardActions
{
    /// <summary>The card is named twice, by deck and by slot: that is how a client that went astray is found out.</summary>
    public static KSLSAction Create(QXBattleData data, byte kind, QXBattlePlayerID playerId, int cardId, int slot, Byte2 cell) => new()
    {
        ActionType = kind,
        PlayerID = playerId,
        CasterCard = data.ToActionCard(playerId.Index, cardId),
        HasCard = true,
        CardIndex = (byte)slot,
        GridIndex = cell,
    };

    /// <summary>Takes the card from the hand and pays it. One that does not fit its slot is reported and played all the same.</summary>
    /// <returns>The card, or none when the action names no card.</returns>
    public static Card? Play(BattleSim sim, KSLSAction action, KSLSAction.InvSig reason, string unknownCard, string wrongSlot)
    {
        var seat = action.PlayerID.Index;
        var hand = sim.Cards.GetPlayerCards(seat);
        hand.Played(action.CardIndex);
        if (sim.Data.GetCardWithAction(seat, action.CasterCard) is not { } card)
        {
            sim.LogError(unknownCard);
            return null;
        }
        if (hand[action.CardIndex] != card)
        {
            sim.Outbox.Add(KSInvSigAction.Create(action.PlayerID, reason));
            sim.LogError(wrongSlot);
        }
        sim.Cards.DropCardSuccess(seat, action.CardIndex);
        return card;
    }

    /// <summary>Casts the spells that a card has beside its unit or main skill, if their conditions hold.</summary>
    public static void CastSpecialSkills(BattleSim sim, Card card, QXBattlePlayerID playerId, FVector3 target)
    {
        foreach (var id in card.Def.SpecialSkillIDs)
            if (sim.Content.Skill(id) is { } skill)
                new KSCardSkill(sim, skill, playerId, card) { targetPos = target }.CheckConditionThenCast();
    }
}
