namespace Quorvex.Game;

/// <summary>A card or an item with all that belongs to its picture: cost, level, how many there are and how many it takes. A tap tells more.</summary>
public sealed class UICardInfoVisual : Component
{
    /// <summary>The kind of other side that always holds.</summary>
    internal const int Passive = 0;

    [Slot] private GoodsPicture m_Picture;
    [Slot(Optional = true)] private Label? m_LevelText, m_CostText, m_ExpText;
    [Slot(Optional = true)] private Image? m_LevelPlate, m_ExpFilledImage, m_Crest;
    [Slot(Optional = true)] private Node? m_ExpFrame, m_CostFrame;

    /// <summary>There is enough for the next step.</summary>
    [Slot(Optional = true)] private Node? m_UpgradeFrame;

    /// <summary>The card's other side is awake: one that is played by turning the card, or one that always holds.</summary>
    [Slot(Optional = true)] private Node? m_TurnFrame, m_SPActivatedFrame;

    private CoreID m_AssetID;

    /// <summary>One of the card page's cards.</summary>
    /// <param name="view">The card.</param>
    /// <param name="specifiedLevel">Another level than the card's own.</param>
    public void Assign(UICard view, int specifiedLevel = 0)
    {
        var held = view.entityData;
        ShowCard(view.cardData, held is null ? 0 : specifiedLevel > 0 ? specifiedLevel : view.level, held is { IsSPActivated: true });
        if (held is not null && !view.isLimit)
            ShowCount(held.Count, view.Evolution?.Number ?? 0, isReady: view.CanEvolute);
    }

    /// <summary>A card at a level, whoever has it.</summary>
    public void Assign(AutoGen.Card? card, int level, bool isSPActivated = false) => ShowCard(card, level, isSPActivated);

    /// <summary>An item, with how many the player has.</summary>
    /// <param name="assetID">The item; for 0 nothing changes.</param>
    /// <param name="showUpgrade">Tells also how many it takes.</param>
    /// <param name="upgradeAvilibleCount">How many; as many as make another item where nothing is said.</param>
    public void AssignAsItem(int assetID, bool showUpgrade, int? upgradeAvilibleCount = null)
    {
        if (assetID == 0)
            return;
        if (AutoGen.Item.Resolve(assetID) is not { } item)
        {
            Log.Error($"Item:{assetID} data not found");
            return;
        }
        Show(item.ID);
        var (held, needed) = (KSItemDataCenter.GetHoldItem(assetID)?.Count ?? 0, upgradeAvilibleCount ?? item.SynthesisCount);
        if (held > 0 || needed > 0)
            ShowCount(held, showUpgrade ? needed : 0, isReady: showUpgrade && needed > 0 && held >= needed);
    }

    public void OnGUI_Clicked()
    {
        if (m_AssetID.Category == AutoGen.Item.Category)
            UILobby.Instance?.ShowItemInfoWindow(m_AssetID.ID);
        else if (UICard.Find(m_AssetID.ID) is { } view)
            UILobby.Instance?.ShowCardInfo(view, showBottomToolbar: false);
    }

    private void ShowCard(AutoGen.Card? card, int level, bool isSPActivated)
    {
        Show(card?.ID ?? CoreID.Empty);
        if (card is null)
            return;
        m_CostFrame?.Active = card.Type is not (int)KSGlobalEnum.CARD_TYPE.CORE;
        m_CostText?.Text = $"{card.Cost}";
        m_LevelPlate?.Node.Active = level > 0;
        m_LevelPlate?.Sprite = Assets.Art.Sprite($"panels/plate.{CardFace.PaintOf((KSGlobalEnum.CARD_RARITY)card.Rarity)}");
        m_LevelText?.Text = QXLocalization.Get(KSGlobalString.CARD_LEVEL, level);
        m_Crest?.Sprite = CardFace.CrestOf((KSGlobalEnum.CARD_RACE)card.Race);
        var isPassive = card.SpecialAbilityType == Passive;
        m_SPActivatedFrame?.Active = isSPActivated && isPassive;
        m_TurnFrame?.Active = isSPActivated && !isPassive;
    }

    /// <summary>The picture alone.</summary>
    private void Show(CoreID what)
    {
        m_AssetID = what;
        m_Picture.Show(what);
        foreach (var mark in (ReadOnlySpan<Node?>)[m_ExpFrame, m_CostFrame, m_UpgradeFrame, m_TurnFrame, m_SPActivatedFrame, m_LevelPlate?.Node])
            mark?.Active = false;
        m_Crest?.Sprite = null;
    }

    private void ShowCount(int count, int needed, bool isReady)
    {
        m_ExpFrame?.Active = true;
        m_ExpText?.Text = needed > 0 ? Text.Of($"{count:N0}/{needed:N0}") : Text.Of($"{count:N0}");
        m_ExpFilledImage?.Fill = needed > 0 ? Math.Min(1, (float)count / needed) : 1;
        m_ExpFilledImage?.Sprite = Assets.Art.Sprite(isReady ? "panels/bar.bar-green" : needed > 0 ? "panels/bar" : "panels/bar.bar-gold");
        m_UpgradeFrame?.Active = isReady;
    }
}
