namespace Quorvex.Game;

/// <summary>Tells about a card's other side, and lets the player wake it.</summary>
public sealed class UICardSpecialAbilityDescription : UICardInfoDescription
{
    [Slot] private UICardSpecialAbilityActivity m_Activity;
    [Slot] private Node m_ActivatedTip;

    /// <summary>Congratulates, as long as the player stays here.</summary>
    [Slot] private Node m_FirstActivatedTip;

    public override void Reset(UICard view, MatchType type)
    {
        if (AutoGen.Card.Resolve(view.cardData!.SpecialAbilityID) is not { } ability)
            return;
        var isFixed = HasFixedLevels(type);
        Describe(view.cardData, ability, isFixed ? QXCard.GetCompetitionRulesCardLV(ability) : view.level, canUpgrade: !isFixed && view.CanEvolute);
        if (!isFixed && view.entityData is { } held)
            ResetActivity(held);
        else
            DisableActivity();
    }

    public override void ResetRAW(AutoGen.Card card, int level)
    {
        if (AutoGen.Card.Resolve(card.SpecialAbilityID) is not { } ability)
            return;
        Describe(card, ability, level, canUpgrade: false);
        DisableActivity();
    }

    /// <summary>The player has just woken it. He may look at something else by now.</summary>
    public void Congratulate() => m_FirstActivatedTip.Active = Node.IsActive;

    protected override void OnDeactivated() => m_FirstActivatedTip.Active = false;

    /// <summary>Shows that it is awake, or what it takes.</summary>
    private void ResetActivity(AutoGen.CardEntity held)
    {
        m_ActivatedTip.Active = held.IsSPActivated;
        m_Activity.Node.Active = !held.IsSPActivated;
        if (!held.IsSPActivated)
            m_Activity.Reset(held);
    }

    private void DisableActivity() => m_ActivatedTip.Active = m_FirstActivatedTip.Active = m_Activity.Node.Active = false;

    private void Describe(AutoGen.Card card, AutoGen.Card ability, int level, bool canUpgrade)
    {
        m_CardVisual.Assign(ability, level, isSPActivated: true);
        RebuildDetail(ability, level, canUpgrade);
        ClearTag();
        AddTag(card.SpecialAbilityType == UICardInfoVisual.Passive
            ? KSGlobalString.CARD_SPECIAL_ABILITY_TYPE_PASSIVE : KSGlobalString.CARD_SPECIAL_ABILITY_TYPE_INITIATIVE);
        AddType(ability);
        AddTagsFromAssetID(ability.SerialNumber);
    }
}
