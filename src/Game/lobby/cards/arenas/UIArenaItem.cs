namespace Quorvex.Game;

/// <summary>An arena of the ladder: its sign, the cards that are found from there on, and its chests.</summary>
public sealed class UIArenaItem : Component
{
    private const int CardsInRow = 4;

    /// <summary>The picture for a chest of a race that the player chooses.</summary>
    private const int ChosenChest = 100;

    [Slot] private Image m_Panel;
    [Slot] private UiNode m_IconRect, m_ContentGrid;
    [Slot] private Label m_TitleText, m_ScoreText;
    [Slot] private UIArenaCard m_CardPrefab;
    [Slot] private Node m_LockMark, m_Chests;
    [Slot] private Button m_InfoButton, m_NormalButton, m_RaceButton;

    /// <summary>Height that each further row of cards takes.</summary>
    [Slot] private float m_ContentHeight;

    /// <summary>Where the small sign of a season's arena stands, and how small it is.</summary>
    [Slot] private System.Numerics.Vector3 m_SeasonIconOffset, m_SeasonIconSize;

    private AutoGen.ArenaConfig? m_ArenaConfig;

    public bool IsOwn { get; private set; }

    public void setContent(AutoGen.ArenaConfig config, bool isLock, bool isOwn)
    {
        (m_ArenaConfig, IsOwn) = (config, isOwn);
        KSArenaPrefabManager.Place(config, m_IconRect, m_SeasonIconOffset, m_SeasonIconSize);
        m_LockMark.Active = isLock;
        m_Panel.Sprite = Assets.Art.Sprite(isOwn ? "panels/offer.violet" : "panels/night");
        m_TitleText.Text = config.NameID is [var name, ..] ? QXLocalization.Get(name.ID) : "";
        m_ScoreText.Text = Text.Of($"{config.Trophy:N0}+");
        CoreID[] cards = [.. config.Normal ?? [], .. config.Rare ?? [], .. config.Epic ?? [], .. config.Legendary ?? []];
        foreach (var card in cards)
            if (AutoGen.Card.Resolve(card.ID) is { } record)
                m_CardPrefab.Instantiate(m_ContentGrid).Assign(record, isLock, config.Arena);
        var rows = Math.Max(1, (cards.Length + CardsInRow - 1) / CardsInRow);
        ((UiNode)Node).Size += new System.Numerics.Vector2(0, (rows - 1) * m_ContentHeight);
        // The first arena has no boxes of its own for the end of a season.
        m_Chests.Active = config.Arena > 0;
        if (config.ChestID is [var chest, ..] && AutoGen.ChestConfig.Resolve(chest.ID) is { } kind)
            m_NormalButton.Sprite = KSGameTools.Chest2Sprite(kind.Type);
    }

    protected override void OnCreate()
    {
        m_InfoButton.Click.Add(() => UILobby.Instance?.ShowArenaChestInfo(m_ArenaConfig!.SerialNumber));
        m_NormalButton.Click.Add(() => ShowChest(m_NormalButton, m_ArenaConfig!.ChestID, null));
        m_RaceButton.Click.Add(() => ShowChest(m_RaceButton, m_ArenaConfig!.ChooseChestID, KSGameTools.Chest2Sprite(ChosenChest)));
    }

    private static void ShowChest(Button button, CoreID[]? chests, Sprite? picture) =>
        UILobby.Instance?.PopupArenaChestInfo((UiNode)button.Node, chests is [var chest, ..] ? AutoGen.ChestConfig.Resolve(chest.ID) : null, picture);
}
