namespace Quorvex.Game;

/// <summary>All about one card: what it does, its other side, and with which cards it goes well.</summary>
[Window("CARDINFO_WINDOW")]
public sealed class UICardInfoWindow : UITabWindow
{
    private const int DescriptionTab = 0, AbilityTab = 1, CombinationsTab = 2;

    /// <summary>What the frame, the switch of levels and the buttons add to the window's height, and how high it gets.</summary>
    private const float FrameHeight = 274, SwitchHeight = 64, ToolbarHeight = 250, MostHeight = 1560;

    /// <summary>Shows the card as in matches with equal levels.</summary>
    [Slot] private Toggle m_FixedLevelToggle;
    [Slot] private Node m_FixedLevelFrame, m_FixedLevelTips;

    [Slot] private UICardInfoDescription m_Descriptor;
    [Slot] private UICardSpecialAbilityDescription m_SpecialAbilityDescriptor;
    [Slot] private UICardInfoCombination m_CombinationPrefab;
    [Slot] private UiNode m_CombinationRoot;
    [Slot] private UICardInfoUpgradeMainFrame m_UpgradeFrame;

    private (UICard? View, MatchType Type, bool ShowBottomToolbar) shown;

    /// <summary>A card of the card page.</summary>
    public void Show(UICard view, MatchType type, bool showBottomToolbar)
    {
        if (view.entityData is { } held)
        {
            KSNewType.Instance?.EraseNewItemFlags(held.ID);
            view.Refresh();
        }
        shown = (view, type, showBottomToolbar);
        m_FixedLevelFrame.Active = type != MatchType.FixedCardLevelGame;
        m_FixedLevelToggle.SetSilently(false);
        Refresh();
        Begin(view.cardData!, showBottomToolbar);
    }

    /// <summary>A card as such, whoever has it.</summary>
    public void ShowRAW(AutoGen.Card card, int level, bool showBottomToolbar)
    {
        shown = default;
        m_Descriptor.ResetRAW(card, level);
        m_SpecialAbilityDescriptor.ResetRAW(card, level);
        m_UpgradeFrame.ResetContentRAW(card);
        (m_FixedLevelFrame.Active, m_FixedLevelTips.Active) = (false, false);
        m_UpgradeFrame.Node.Active = showBottomToolbar;
        Begin(card, showBottomToolbar);
    }

    protected override void OnCreate()
    {
        m_FixedLevelToggle.Changed.Add(_ => Refresh());
        this.Follow(Refresh);
    }

    private void Refresh()
    {
        if (shown.View is not { } view)
            return;
        var type = m_FixedLevelToggle.IsOn ? MatchType.FixedCardLevelGame : shown.Type;
        m_Descriptor.Reset(view, type);
        m_SpecialAbilityDescriptor.Reset(view, type);
        m_UpgradeFrame.ResetContent(view);
        m_UpgradeFrame.Node.Active = shown.ShowBottomToolbar && !m_FixedLevelToggle.IsOn;
        m_FixedLevelTips.Active = type == MatchType.FixedCardLevelGame;
    }

    /// <summary>What stays as it is while the card is looked at.</summary>
    private void Begin(AutoGen.Card card, bool showBottomToolbar)
    {
        var art = QXAssets.GetCard(card.SerialNumber);
        m_TitleText?.Text = art.name;
        m_CombinationRoot.DestroyChildren();
        foreach (var combination in art.combinationList)
            m_CombinationPrefab.Instantiate(m_CombinationRoot).ResetContent(art, combination);
        HideTab(AbilityTab, card.SpecialAbilityID == 0);
        HideTab(CombinationsTab, art.combinationList.Length == 0);
        Fit(card, showBottomToolbar);
        foreach (var view in Node.GetAllBelow<ScrollView>(inactive: true))
            view.Position = 1;
        Show(DescriptionTab);
    }

    /// <summary>As high as its content. It stays so while levels are switched: the switch must not run away.</summary>
    private void Fit(AutoGen.Card card, bool showBottomToolbar)
    {
        var description = m_Descriptor.ContentHeight + (m_FixedLevelFrame.Active ? SwitchHeight : 0) + (showBottomToolbar ? ToolbarHeight : 0);
        var ability = card.SpecialAbilityID == 0 ? 0 : m_SpecialAbilityDescriptor.ContentHeight;
        Height = Math.Min(MostHeight, FrameHeight + Math.Max(description, ability));
    }
}
