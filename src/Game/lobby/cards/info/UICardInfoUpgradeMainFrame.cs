namespace Quorvex.Game;

/// <summary>What can be done with the card that is described: raise its level, put it into the deck, or choose the race that it stands for.</summary>
public sealed class UICardInfoUpgradeMainFrame : Component
{
    [Slot] private Button m_UseButton, m_UpgradeButton;
    [Slot] private Label m_UseButtonText, m_UpgradeButtonText;

    /// <summary>How far the next level is, and what it teaches the player.</summary>
    [Slot] private Node m_UpgradeInfoRoot;
    [Slot] private Label m_UpgradeInfo, m_NextText, m_CountText;
    [Slot] private Image m_CountBar;
    [Slot] private Node m_ReadyMark;

    /// <summary>Teaches a race's own card: a lesson for each <see cref="KSGlobalEnum.RACE_TYPE"/>.</summary>
    [Slot(Optional = true)] private Button? m_ExersiseButton;
    [Slot] private TrainingData[] m_ExerciseTrainings = [];

    private UICard? m_Card;
    private AutoGen.Card? m_RawCard;

    /// <summary>A card of the card page.</summary>
    public void ResetContent(UICard view)
    {
        (m_Card, m_RawCard) = (view, null);
        var next = view.entityData is null ? null : view.Evolution;
        m_UpgradeButton.Node.Active = m_UpgradeInfoRoot.Active = next is not null;
        m_UpgradeButton.Interactable = view.CanEvolute;
        if (next is not null)
        {
            m_UpgradeButtonText.Text = KSGameTools.Price(next.Gold, QXClient.Account?.Gold, "gold");
            m_UpgradeInfo.Text = QXLocalization.Get(KSGlobalString.CARD_EXPERIENCE, next.EXP);
            m_NextText.Text = QXLocalization.Get(KSGlobalString.CARD_FOR_LEVEL, view.level + 1);
            m_CountText.Text = Text.Of($"{view.entityData!.Count:N0}/{next.Number:N0}");
            m_CountBar.Fill = Math.Min(1, (float)view.entityData.Count / next.Number);
            m_ReadyMark.Active = view.CanEvolute;
            m_CountBar.Sprite = Assets.Art.Sprite(view.CanEvolute ? "panels/bar.bar-green" : "panels/bar");
        }
        m_UseButton.Interactable = UICardDeck.Instance?.CanUse(view) ?? false;
        m_UseButtonText.Text = QXLocalization.Get(view.origin is UIDeckSlot ? KSGlobalString.CARD_IN_DECK : KSGlobalString.CARD_USE);
        m_ExersiseButton?.Node.Active = false;
    }

    /// <summary>A card that stands for a race.</summary>
    public void ResetContentRAW(AutoGen.Card card)
    {
        (m_Card, m_RawCard) = (null, card);
        m_UpgradeButton.Node.Active = m_UpgradeInfoRoot.Active = false;
        m_UseButton.Interactable = true;
        m_UseButtonText.Text = QXLocalization.Get(KSGlobalString.CARD_USE);
        m_ExersiseButton?.Node.Active = true;
    }

    protected override void OnCreate()
    {
        m_UseButton.Click.Add(OnClick_UseButton);
        m_UpgradeButton.Click.Add(OnGUIClickUpgrade);
        m_ExersiseButton?.Click.Add(OnClick_Exersise);
    }

    private void OnGUIClickUpgrade()
    {
        if (m_Card is not { CanEvolute: true, entityData: { } held, Evolution: { } next } || UILobby.Instance is not { } lobby)
            return;
        if (QXClient.Account?.Gold < next.Gold)
        {
            lobby.ShowBuyGoldWindow(next.Gold);
            return;
        }
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_CACHE_ACCOUNT_LV, QXClient.Account?.Level ?? 0);
        if (lobby.CardEvolution(held.SerialNumber))
            CloseWindow();
    }

    private void OnClick_UseButton()
    {
        CloseWindow();
        if (m_RawCard is { } race)
        {
            if (UICardDeck.Instance?.selectedRaceAssetID != race.SerialNumber)
                KSAppsFlyer.Log("Select Race");
            UICardDeck.Instance?.selectedRaceAssetID = race.SerialNumber;
        }
        else if (m_Card is { } card)
            UICardDeck.Instance?.UseCard(card);
    }

    private void OnClick_Exersise()
    {
        if (m_RawCard is not { } race || m_ExerciseTrainings.ElementAtOrDefault(UICardDeck.Instance?.ResolveRace(race) ?? -1) is not { } lesson)
            return;
        if (UILobby.Instance?.Exersise(lesson) == true)
            CloseWindow();
    }

    private void CloseWindow() => Node.GetAbove<UICardInfoWindow>()?.Close();
}
