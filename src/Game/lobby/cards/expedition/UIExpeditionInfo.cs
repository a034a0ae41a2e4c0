namespace Quorvex.Game;

/// <summary>An opponent of the journey, with the chest that he guards.</summary>
public sealed class UIExpeditionInfo : UIGenericWindow
{
    [Slot] private Node _PlayerDeckDummy, _ChestInfoDummy;
    [Slot] private UIPlayerDeck _PlayerDeckPrefab;
    [Slot] private UIChestInfo _ChestInfoPrefab;

    public UIPlayerDeck PlayerDeck { get; private set; } = null!;
    public UIChestInfo ChestInfo { get; private set; } = null!;

    public void Assign(CoreID chestID)
    {
        // Half of them are humans.
        var race = Rnd.Range(0, 100) < 50 ? 0 : Rnd.Range(0, 100) < 50 ? 1 : 2;
        PlayerDeck.RaceCard = UIExpedition.RaceCards[race];
        ChestInfo.Assign(chestID);
    }

    protected override void OnCreate()
    {
        PlayerDeck = _PlayerDeckPrefab.Instantiate(_PlayerDeckDummy);
        PlayerDeck.Assign();
        ChestInfo = _ChestInfoPrefab.Instantiate(_ChestInfoDummy);
    }
}
