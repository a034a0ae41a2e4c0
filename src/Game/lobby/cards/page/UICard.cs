namespace Quorvex.Game;

/// <summary>
/// A card as the card page shows it. There is one for each card of the game, whether the player has it or not, and others look it
/// up here. It floats above the slots and glides to the one that it belongs to.
/// </summary>
public sealed class UICard : Component
{
    /// <summary>About a quarter of the way's time.</summary>
    private const double SmoothTime = 0.15;

    [Slot] private CardFace m_Face;
    [Slot] private Label m_CostText, m_LevelText, m_ExpText, m_ObtainInfoText;
    [Slot] private Image m_LevelPlate, m_Crest, m_ExpFilledImage;
    [Slot] private Node m_ExpObject, m_ObtainInfo;

    /// <summary>Enough copies for the next level, and enough gold too.</summary>
    [Slot] private Node m_Up1, m_Up2;
    [Slot] private Node m_NewImage, m_SPActivatedObject;

    private TaskHandle? m_MoveRoutine;
    private Node? m_VFX;

    /// <summary>The card page's own of a card.</summary>
    public static UICard? Find(int cardId) => UICardPage.Instance?.FindCard(cardId);

    public AutoGen.Card? cardData { get; private set; }

    /// <summary>The player's copy; none for a card that is still to be found.</summary>
    public AutoGen.CardEntity? entityData { get; private set; }

    /// <summary>Where the card is found; none for limited cards.</summary>
    public AutoGen.ArenaConfig? arenaData { get; private set; }

    /// <summary>What the next level takes; none at the highest.</summary>
    public AutoGen.CardEvolution? Evolution { get; private set; }

    public bool isLimit => arenaData is null;
    public bool obtained => entityData is not null;
    public int level => entityData is not { } held ? 1 : isLimit ? QXClient.Account?.Level ?? 1 : held.Lv;
    public KSGlobalEnum.CARD_RACE Race => (KSGlobalEnum.CARD_RACE)(cardData?.Race ?? 0);
    public bool CanEvolute => !isLimit && entityData is { } held && Evolution is { } next && held.Count >= next.Number;

    /// <summary>The slot that it belongs to; the slots see to it.</summary>
    public UICardSlot? origin { get; internal set; }

    /// <summary>Off takes the colours out.</summary>
    public bool chroma { set => m_Face.IsGrey = !value; }

    /// <summary>Takes some of them out.</summary>
    public bool IsFaded { set => m_Face.IsFaded = value; }

    /// <summary>On its way to its slot.</summary>
    internal bool IsGliding => m_MoveRoutine is { IsRunning: true };

    /// <param name="card">What it shows from now on.</param>
    /// <param name="arena">Where that is found.</param>
    public void Assign(AutoGen.Card? card, AutoGen.ArenaConfig? arena)
    {
        (cardData, arenaData) = (card, arena);
        if (card is null)
            return;
        m_Face.Show(card.SerialNumber);
        m_CostText.Text = $"{card.Cost}";
        m_LevelPlate.Sprite = Assets.Art.Sprite($"panels/plate.{CardFace.PaintOf((KSGlobalEnum.CARD_RARITY)card.Rarity)}");
        m_Crest.Sprite = CardFace.CrestOf(Race);
    }

    /// <summary>Shows what the player has of it now.</summary>
    public void Refresh(AutoGen.CardEntity? held)
    {
        entityData = held;
        Refresh();
    }

    public void Refresh()
    {
        if (cardData is not { } card)
            return;
        Evolution = entityData is { } held && !isLimit ? card.LookupNextNum(held.Lv) : null;
        m_LevelPlate.Node.Active = obtained;
        m_LevelText.Text = QXLocalization.Get(KSGlobalString.CARD_LEVEL, level);
        m_ObtainInfo.Active = !obtained;
        m_ObtainInfoText.Text = HowToObtain(card);
        m_ExpObject.Active = obtained && !isLimit;
        m_Up1.Active = CanEvolute;
        m_Up2.Active = CanEvolute && QXClient.Account?.Gold >= Evolution!.Gold;
        m_NewImage.Active = entityData is { } mine && KSNewType.Instance is { } marks && marks.IsNewItemFlags(mine.ID);
        m_SPActivatedObject.Active = entityData is { IsSPActivated: true };
        if (m_ExpObject.Active)
            ShowProgress(entityData!.Count);
        if (obtained && isLimit)
            m_VFX ??= QXModuleManager.Assets?.m_ContellationLegendVFX?.Instantiate(m_Face.Node);
    }

    /// <summary>Stands where it belongs at once.</summary>
    public void ImmediateToOrigin()
    {
        m_MoveRoutine?.Stop();
        Settle();
    }

    /// <param name="from">Where it is seen at first.</param>
    public void AnimateToOrigin(Vector3 from)
    {
        m_MoveRoutine?.Stop();
        Node.SetParent(UICardPage.Instance!.cardRoot); // in front of all others
        Node.WorldPosition = from;
        m_MoveRoutine = StartTask(Glide());
    }

    internal UiNode Rectangle => (UiNode)Node;

    private Vector2 originPosition => KSGameTools.GetRelativePosition(origin?.contentRect, (UiNode)Node.Parent!);

    private IEnumerator Glide()
    {
        yield return QXAnimator.TransformLocalTo(Rectangle, originPosition, Vector3.Zero, SmoothTime);
        Settle();
    }

    /// <summary>Those of the deck lie in their slots: they breathe along, and stay in view with them. All others float above theirs.</summary>
    private void Settle()
    {
        if (origin is { } slot)
            Node.SetParent(slot.IsInCollection ? UICardPage.Instance!.cardRoot : slot.contentRect);
        Rectangle.Position = new(originPosition, 0);
    }

    private void ShowProgress(int count)
    {
        var needed = Evolution?.Number ?? 0;
        m_ExpText.Text = KSGameTools.Copies2String(count, needed);
        m_ExpFilledImage.Fill = needed > 0 ? Math.Min(1, (float)count / needed) : 1;
        m_ExpFilledImage.Sprite = Assets.Art.Sprite(needed > 0 ? "panels/bar" : "panels/bar.bar-gold");
    }

    private string HowToObtain(AutoGen.Card card)
    {
        if (!KSArenaConfigDataCenter.IsPublished(card.ID))
            return QXLocalization.Get(KSGlobalString.CARD_AVAILABLE_SOON);
        if (isLimit)
            return QXLocalization.Get(KSGlobalString.CARD_FROM_SHARDS);
        return arenaData is { } arena && QXClient.Account?.Trophy < arena.Trophy
            ? QXLocalization.Get(KSGlobalString.CARD_UNLOCKED_WITH_ARENA_LEVEL, arena.Arena)
            : QXLocalization.Get(KSGlobalString.CARD_NOT_OBTAINED);
    }
}
