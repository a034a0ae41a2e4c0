namespace Quorvex.Game;

/// <summary>
/// A card's picture in its frame, the same everywhere. Metal and light tell the rarity, the colours of the scene the race, and
/// before it stands the card's own unit; spells have a drawing.
/// </summary>
public sealed class CardFace : Component
{
    internal static readonly Material Grey = new("Grey"), Faded = new("Faded");

    [Slot] private Image m_Frame;
    [Slot] private CardFigure m_Figure;
    [Slot(Optional = true)] private Label? m_NameText;

    private int shown = -1;

    /// <summary>Takes the colours out: the card cannot be played now.</summary>
    public bool IsGrey
    {
        set => m_Frame.Material = m_Figure.Material = value ? Grey : null;
    }

    /// <summary>Takes some of the colours out: the card can be played soon, or is still to be found.</summary>
    public bool IsFaded
    {
        set => m_Frame.Material = m_Figure.Material = value ? Faded : null;
    }

    /// <summary>See <see cref="CardFigure.Detail"/>.</summary>
    public int Detail { set => m_Figure.Detail = value; }

    /// <param name="card">The number of the card; 0 shows none.</param>
    public void Show(int card)
    {
        if (shown == card)
            return;
        shown = card;
        m_Frame.Node.Active = card != 0;
        if (card == 0)
            return;
        var art = QXAssets.GetCard(card);
        var rarity = PaintOf(art.Rarity);
        // Players who cannot tell the colours know a legend by its gable.
        var frame = rarity is "legendary" ? "frame-gabled" : "frame";
        m_Frame.Sprite = Assets.Art.Sprite($"shapes/{frame}.{rarity}({Backdrop(card, art.scene, rarity)} {art.largeImage?.Name ?? "backdrops/ground"})");
        m_Figure.Figure = art.largeImage is null ? art.figure : "";
        m_NameText?.Text = QXLocalization.Get(art.NameID);
    }

    /// <summary>The theme's paint for a rarity.</summary>
    internal static string PaintOf(KSGlobalEnum.CARD_RARITY rarity) => rarity switch
    {
        KSGlobalEnum.CARD_RARITY.RARE => "rare",
        KSGlobalEnum.CARD_RARITY.EPIC => "epic",
        KSGlobalEnum.CARD_RARITY.LENGENDARY or KSGlobalEnum.CARD_RARITY.CONSTELLATION_LEGENDARY => "legendary",
        _ => "common",
    };

    /// <summary>Its scene, and the light in the same tone behind the figure; cards without a scene have that of their race.</summary>
    private static string Backdrop(int card, string scene, string rarity) => scene.Split('.') is [_, var tone]
        ? $"backdrops/{scene} backdrops/light-{rarity}.{tone}"
        : (KSGlobalEnum.CARD_RACE)(CoreObjectProxyManager.Instance.getCoreObject<AutoGen.Card>(card)?.Race ?? 0) switch
        {
            KSGlobalEnum.CARD_RACE.HUMAN => "backdrops/human",
            KSGlobalEnum.CARD_RACE.DEVIL => "backdrops/devil",
            KSGlobalEnum.CARD_RACE.FUSION => "backdrops/fusion",
            _ => "backdrops/neutral",
        };

    /// <summary>The sign of a race; none for cards of everybody.</summary>
    internal static Sprite? CrestOf(KSGlobalEnum.CARD_RACE race) => race switch
    {
        KSGlobalEnum.CARD_RACE.HUMAN => Assets.Art.Sprite("icons/human"),
        KSGlobalEnum.CARD_RACE.DEVIL => Assets.Art.Sprite("icons/devil"),
        KSGlobalEnum.CARD_RACE.FUSION => Assets.Art.Sprite("icons/fusion"),
        _ => null,
    };

    /// <summary>The same for a deck. Cards begin with the race of all.</summary>
    internal static Sprite? CrestOf(KSGlobalEnum.RACE_TYPE race) => CrestOf((KSGlobalEnum.CARD_RACE)race + 1);
}
