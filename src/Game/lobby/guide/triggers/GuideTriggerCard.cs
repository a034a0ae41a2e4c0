namespace Quorvex.Game;

/// <summary>Names a card of the card page.</summary>
public sealed class CardFinder
{
    public enum SourceType { Backpack, OpenChest }

    public SourceType Source;

    /// <summary>For the last chest: the first card that is at least so rare.</summary>
    public KSGlobalEnum.CARD_RARITY MinRarity;
    public int CardID;

    public UICard? FindCard()
    {
        if (Source == SourceType.Backpack)
            return UICard.Find(CardID);
        foreach (var entry in QXClient.ChestResult.CardInfo ?? [])
            if (AutoGen.CardEntity.Resolve(entry[1]) is { Template: var id } && AutoGen.Card.Resolve(id)?.Rarity >= (int)MinRarity)
                return UICard.Find(id);
        return null;
    }
}

/// <summary>Asks about a card of the player; all that is set must hold.</summary>
public sealed class GuideTriggerCard : GuideTrigger
{
    [Flags]
    public enum ConditionFlags { Obtained = 1, ReadyToEvolution = 2, Backpack = 4, CurrentDeck = 8, ReadyToActivate = 16 }

    public CardFinder Finder = new();
    public ConditionFlags Condition;

    public override bool TestTriggered() => Finder.FindCard() is { } card
        && Holds(ConditionFlags.Obtained, card.obtained)
        && Holds(ConditionFlags.ReadyToEvolution, card.CanEvolute)
        && Holds(ConditionFlags.Backpack, card.origin is not UIDeckSlot)
        && Holds(ConditionFlags.CurrentDeck, card.origin is UIDeckSlot)
        && Holds(ConditionFlags.ReadyToActivate, IsReadyToActivate(card));

    private bool Holds(ConditionFlags flag, bool value) => value || (Condition & flag) == 0;

    /// <summary>Its other side still sleeps, and the player has all that wakes it.</summary>
    private static bool IsReadyToActivate(UICard view) => view is { entityData.IsSPActivated: false, cardData: { } card }
        && QXClient.Account?.Gold >= KSCardDataCenter.GetSpecialAbilityCost(card)
        && KSCardDataCenter.GetMaterials(card).TrueForAll(static part => KSItemDataCenter.GetHoldItem(part.Item)?.Count >= part.Count);
}
