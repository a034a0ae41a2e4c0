namespace Quorvex.Game;

// Which deck is shown, and with it the one that the player takes into battle. Each race has as many as there are toggles.
public sealed partial class UICardDeck
{
    private const double FadeTime = 0.5;

    /// <summary>By <see cref="KSGlobalEnum.RACE_TYPE"/>.</summary>
    [Slot] private UIRaceSelectionFrame[] m_RaceSelections;
    [Slot] private Toggle[] m_DeckToggle;
    [Slot] private Group[] m_RaceBackgrounds;

    private TaskHandle? m_FadeRoutine;

    /// <summary>The chosen <see cref="KSGlobalEnum.RACE_TYPE"/>; MAX while there is none.</summary>
    public int selectedRace
    {
        get => Array.FindIndex(m_RaceSelections, race => race.Toggle.IsOn) is >= 0 and var race ? race : m_RaceSelections.Length;
        set => m_RaceSelections[value].Toggle.IsOn = true;
    }

    /// <summary>-1 while there is none.</summary>
    public int selectedDeckOfRace
    {
        get => Array.FindIndex(m_DeckToggle, deck => deck.IsOn);
        set => m_DeckToggle[value].IsOn = true;
    }

    /// <summary>The number of the shown deck in the account; -1 while there is none.</summary>
    public int currentIndexOfDeck
    {
        get => selectedRace < m_RaceSelections.Length && selectedDeckOfRace >= 0 ? selectedRace * m_DeckToggle.Length + selectedDeckOfRace : -1;
        set
        {
            if (value < 0 || value >= m_RaceSelections.Length * m_DeckToggle.Length)
                return;
            m_RaceSelections[value / m_DeckToggle.Length].Toggle.IsOn = true;
            m_DeckToggle[value % m_DeckToggle.Length].IsOn = true;
        }
    }

    /// <summary>The card that stands for the chosen race; 0 while there is none.</summary>
    public int selectedRaceAssetID
    {
        get => selectedRace < m_RaceSelections.Length ? m_RaceSelections[selectedRace].CardID : 0;
        set
        {
            if (Array.Find(m_RaceSelections, race => race.CardID == value) is { } race)
                race.Toggle.IsOn = true;
        }
    }

    public UIRaceSelectionFrame? GetRaceSelectionFrame(int race) => m_RaceSelections.ElementAtOrDefault(race);

    /// <summary>Which race a card stands for; MAX for any other card.</summary>
    public int ResolveRace(AutoGen.Card raceCard) =>
        Array.FindIndex(m_RaceSelections, race => race.CardID == raceCard.SerialNumber) is >= 0 and var race ? race : m_RaceSelections.Length;

    /// <summary>Writes the deck and the choice into the account, and has them sent.</summary>
    private void CommitDeck()
    {
        if (QXClient.Account is not { } account || currentIndexOfDeck is not (>= 0 and var index))
            return;
        if (m_DeckIsDirty && m_CurrentDeck is { } deck && Array.TrueForAll(m_DeckSlots, slot => slot.pluggedCard is { obtained: true }))
        {
            deck.CardList = Array.ConvertAll(m_DeckSlots, slot => slot.pluggedCard!.entityData!.ID);
            m_DeckIsDirty = false;
            UnsavedDecks.Keep(Array.IndexOf(account.DeckList ?? [], deck.ID), deck);
        }
        account.Deck = index;
        UnsavedDecks.Choose(index);
        UILobby.Instance?.UpdateDeck();
    }

    private void Listen()
    {
        foreach (var race in m_RaceSelections)
        {
            race.Toggle.Changed.Add(OnValueChanged_DeckSelection);
            race.Toggle.Changed.Add(isOn =>
            {
                if (isOn)
                    race.OfferLesson();
            });
        }
        foreach (var toggle in m_DeckToggle)
            toggle.Changed.Add(OnValueChanged_DeckSelection);
        for (var race = 0; race < m_RaceBackgrounds.Length; race++)
            m_RaceBackgrounds[race].Alpha = race == selectedRace ? 1 : 0;
    }

    private void OnValueChanged_DeckSelection(bool isOn)
    {
        if (!isOn)
            return;
        DiscardFocus();
        DiscardUse();
        m_FadeRoutine?.Stop();
        m_FadeRoutine = StartTask(SwitchBackground(selectedRace));
        CommitDeck();
        Reset(initial: false);
        Page.OnDeckIndexChanged.Raise();
    }

    /// <summary>The new one comes over the old one, so that nothing behind them shines through.</summary>
    private IEnumerator SwitchBackground(int race)
    {
        var next = m_RaceBackgrounds[race];
        next.Node.Index = m_RaceBackgrounds.Length - 1;
        for (var speed = 0f; next.Alpha < 0.99f;)
        {
            next.Alpha = Motion.SmoothDamp(next.Alpha, 1, ref speed, FadeTime / 2, Clock.Delta);
            yield return null;
        }
        foreach (var background in m_RaceBackgrounds)
            background.Alpha = background == next ? 1 : 0;
    }
}
