using System.Globalization;

namespace Quorvex.Game;

/// <summary>A journey with several decks against a row of opponents. It has no rules yet, so it stands in the gallery only.</summary>
public sealed class UIExpedition : UIGenericWindow
{
    internal static readonly int[] RaceCards = [101000100, 102000100, 103000100];

    [Slot] private Node _OpponentDummy, _PlayerDeckDummy;
    [Slot] private UIPlayerDeck _PlayerDeckPrefab;

    /// <summary>By race.</summary>
    [Slot] private Toggle[] _RaceToggle;

    /// <summary>The places for decks. Their nodes are called by the number of the race and a colon.</summary>
    [Slot] private ToggleGroup _SlotToggleGroup;
    [Slot] private UIExpeditionInfo _Info;

    /// <summary>The chest that every opponent guards.</summary>
    [Slot] private int m_ChestID;

    public UIPlayerDeck PlayerDeck { get; private set; } = null!;

    /// <summary>A place was chosen: its race comes with it.</summary>
    public void OnGUISlotToggle(bool value)
    {
        if (!value || _SlotToggleGroup.First is not { Node.Name: var name } || !int.TryParse(name.Split(':')[0], CultureInfo.InvariantCulture, out var race))
            return;
        _RaceToggle[race].IsOn = true;
        PlayerDeck.RaceCard = RaceCards[race];
    }

    protected override void OnCreate()
    {
        foreach (var opponent in _OpponentDummy.GetAllBelow<Button>(inactive: true))
            opponent.Click.Add(OnGUIOpponentInfo);
        PlayerDeck = _PlayerDeckPrefab.Instantiate(_PlayerDeckDummy);
        PlayerDeck.Assign();
    }

    protected override void OnStart() => OnGUISlotToggle(true);

    private void OnGUIOpponentInfo()
    {
        _Info.Assign(new(AutoGen.ChestConfig.Category, m_ChestID));
        _Info.Show();
    }
}
