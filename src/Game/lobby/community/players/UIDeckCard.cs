namespace Quorvex.Game;

/// <summary>A card of somebody's deck as it is, or was, played: its level, and whether its special side is awake.</summary>
public sealed class UIDeckCard : Component
{
    [Slot] private Image m_Plate;
    [Slot] private Label m_LevelText;
    [Slot] private Node m_SpecialMark;

    public void Show(int card, int level, bool isSpecial)
    {
        Node.Get<GoodsPicture>()!.Show(new CoreID(AutoGen.Card.Category, card));
        m_Plate.Sprite = Assets.Art.Sprite($"panels/plate.{CardFace.PaintOf(QXAssets.GetCard(card).Rarity)}");
        m_LevelText.Text = $"{level}";
        m_SpecialMark.Active = isSpecial;
    }
}
