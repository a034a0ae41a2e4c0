namespace Quorvex.Game;

/// <summary>The player's bag: pieces of cards, and what wakes their other sides.</summary>
[Window("ITEMS_WINDOW")]
public sealed class UIBackpackItemsPage : UIGenericWindow
{
    /// <summary>Each with its heading; a section without items is not there.</summary>
    [Slot] private Node m_CardSection, m_SpecialAbilitySection;
    [Slot] private UiNode m_CardRoot, m_SpecialAbilityRoot;
    [Slot] private UICardInfoVisual m_ItemPrefab;

    /// <summary>What is seen while the bag is empty.</summary>
    [Slot] private Node m_EmptyMark;

    protected override void OnCreate() => this.Follow(Refresh);

    private void Refresh()
    {
        m_CardRoot.DestroyChildren();
        m_SpecialAbilityRoot.DestroyChildren();
        foreach (var id in QXClient.Account?.ItemBackpack ?? [])
        {
            if (AutoGen.ItemEntity.Resolve(id.ID) is not { Count: > 0 } held || AutoGen.Item.Resolve(held.Template) is not { } item)
                continue;
            var makesCard = CoreID.FromCombined(item.SynthesisTarget).Category == AutoGen.Card.Category;
            m_ItemPrefab.Instantiate(makesCard ? m_CardRoot : m_SpecialAbilityRoot).AssignAsItem(held.Template, showUpgrade: true);
        }
        m_CardSection.Active = m_CardRoot.Children.Count > 0;
        m_SpecialAbilitySection.Active = m_SpecialAbilityRoot.Children.Count > 0;
        m_EmptyMark.Active = !m_CardSection.Active && !m_SpecialAbilitySection.Active;
    }
}
