namespace Quorvex.Game;

/// <summary>
/// Shows whatever can be won, bought or held: a card in its frame, the picture of an item or a currency, a chest. The card keeps
/// its usual size and is scaled to the node, so that its figure is painted once for all places.
/// </summary>
public sealed class GoodsPicture : Component
{
    [Slot] private UiNode m_Frame;
    [Slot] private CardFace m_Face;
    [Slot] private Image m_Drawing;

    public bool IsGrey
    {
        set
        {
            m_Face.IsGrey = value;
            m_Drawing.Material = value ? CardFace.Grey : null;
        }
    }

    /// <summary>See <see cref="CardFace.IsFaded"/>.</summary>
    public bool IsFaded
    {
        set
        {
            m_Face.IsFaded = value;
            m_Drawing.Material = value ? CardFace.Faded : null;
        }
    }

    public void Show(CoreID what)
    {
        if (what.Category != AutoGen.Card.Category)
        {
            Show(PictureOf(what));
            return;
        }
        (m_Frame.Active, m_Drawing.Node.Active) = (true, false);
        FitCard();
        m_Face.Show(what.ID);
    }

    public void Show(Sprite? sprite)
    {
        (m_Frame.Active, m_Drawing.Node.Active) = (false, sprite is not null);
        m_Drawing.Sprite = sprite;
    }

    // The size may follow from a layout that was not there before.
    protected override void OnActivated() => FitCard();

    private void FitCard()
    {
        var (room, card) = (((UiNode)Node).Size, m_Frame.Size);
        var scale = MathF.Min(room.X / card.X, room.Y / card.Y);
        m_Frame.LocalScale = new Vector3(scale, scale, 1);
        m_Face.Detail = scale > 1.2f ? 2 : 1;
    }

    private static Sprite? PictureOf(CoreID what) => what.Category switch
    {
        AutoGen.Item.Category or AutoGen.Resources.Category => QXAssets.GetMaterial(what.ID).LargeIcon,
        AutoGen.ChestConfig.Category when AutoGen.ChestConfig.Resolve(what.ID) is { } chest => KSGameTools.Chest2Sprite(chest.Type),
        _ => null,
    };
}
