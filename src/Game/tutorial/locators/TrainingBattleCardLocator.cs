using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Finds a card of the lobby's card page.</summary>
public sealed class TrainingLobbyCardLocator : TrainingObjectLocator
{
    [Slot] private int TargetID;

    public override Node? GetSingleObject() => UICard.Find(TargetID)?.Node;
}

/// <summary>Finds a card on the player's table, or a part of it.</summary>
public sealed class TrainingBattleCardLocator : TrainingObjectLocator
{
    public enum CardSlot { Hand, Race, Ambush }

    public enum SubObject { Whole, Crystal, Amount }

    [Slot] private CardSlot Slot;

    /// <summary>For cards of the hand.</summary>
    [Slot] private int TargetID;
    [Slot] private SubObject LocateType;

    /// <summary>The card of the hand that it looks for; 0 for none.</summary>
    public int HandCard => Slot == CardSlot.Hand ? TargetID : 0;

    /// <summary>Widgets of empty places do not count.</summary>
    public QXBattleCard? Find()
    {
        if (QXBattle.Instance is not { Hands: { } hands })
            return null;
        var own = QXBattleData.Instance.MainID.Index;
        var card = Slot switch
        {
            CardSlot.Race => hands.GetCardWithIndex(own, QXBattleCardSystem.RACE_CARD_INDEX),
            CardSlot.Ambush => hands.GetCardWithIndex(own, QXBattleCardSystem.AMBUSH_CARD_INDEX),
            _ => hands.FindHandCard(own, TargetID),
        };
        return card is { Card: not null } ? card : null;
    }

    public override Node? GetSingleObject() => Find() is not { } card ? null : LocateType switch
    {
        SubObject.Crystal => card.CostObject,
        SubObject.Amount => (card as QXRaceCard)?.ReadyCountObject,
        _ => card.Node,
    };
}
