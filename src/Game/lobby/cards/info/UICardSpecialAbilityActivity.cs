namespace Quorvex.Game;

/// <summary>
/// What it takes to wake a card's other side: gold and materials. Where materials are missing that can be made, the button makes them
/// first.
/// </summary>
public sealed class UICardSpecialAbilityActivity : Component
{
    [Slot] private UICardInfoVisual m_ItemPrefab;
    [Slot] private UiNode m_ItemLayoutRoot;
    [Slot] private Button m_ActivateButton;
    [Slot] private Label m_ActivateButtonText, m_CostText;
    [Slot(Optional = true)] private Sound? m_SfxActivated;

    private AutoGen.CardEntity? m_TargetCard;
    private SynthRecipe? m_Recipe;

    public void Reset(AutoGen.CardEntity targetCard)
    {
        if (AutoGen.Card.Resolve(targetCard.Template) is not { } card)
            return;
        m_TargetCard = targetCard;
        m_ItemLayoutRoot.DestroyChildren();
        var hasAll = true;
        foreach (var (item, count) in KSCardDataCenter.GetMaterials(card))
            hasAll &= AddMaterial(item, count);
        m_Recipe = new(QXClient.Account);
        if (!hasAll && m_Recipe.Assign(targetCard))
        {
            ShowButton(KSGlobalString.CARD_MAKE_PARTS, m_Recipe.Cost, isUsable: true);
            return;
        }
        m_Recipe = null;
        var price = KSCardDataCenter.GetSpecialAbilityCost(card);
        ShowButton(KSGlobalString.CARD_WAKE, price, hasAll && !(QXClient.Account?.Gold < price));
    }

    protected override void OnCreate() => m_ActivateButton.Click.Add(OnClick);

    private bool AddMaterial(int item, int count)
    {
        var picture = m_ItemPrefab.Instantiate(m_ItemLayoutRoot);
        picture.AssignAsItem(item, showUpgrade: true, count);
        return KSItemDataCenter.GetHoldItem(item)?.Count >= count;
    }

    private void ShowButton(int text, int? price, bool isUsable)
    {
        m_ActivateButtonText.Text = QXLocalization.Get(text);
        m_ActivateButton.Interactable = isUsable;
        m_CostText.Text = price is { } gold ? KSGameTools.Price(gold, QXClient.Account?.Gold, "gold") : "?";
    }

    private void OnClick()
    {
        if (UILobby.Instance is not { } lobby || m_TargetCard is not { } card)
            return;
        if (m_Recipe is not { } recipe)
            lobby.ActivateSpecialAbility(card, OnAwake);
        else if (QXClient.Account?.Gold < recipe.Cost)
            lobby.ShowBuyGoldWindow(recipe.Cost);
        else
            lobby.ShowSynthesizeWindow(recipe);
    }

    private void OnAwake()
    {
        KSAudioManager.Instance?.PlaySound(m_SfxActivated);
        Node.GetAbove<UICardSpecialAbilityDescription>()?.Congratulate();
    }
}
