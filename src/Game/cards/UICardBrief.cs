namespace Quorvex.Game;

/// <summary>What a card does and its key figures. They grow out of it while a finger rests there.</summary>
public sealed class UICardBrief : Component
{
    private const double HoldTime = 1, ScaleTime = 0.05;

    /// <summary>How far the panel hovers over the card.</summary>
    private const float Rise = 36;

    [Slot] private UiNode m_RootNode, m_ItemsRoot;
    [Slot] private UICardBriefItem m_ItemPrefab;

    /// <summary>Holds all that is shown, and stays on the screen.</summary>
    [Slot] private UiNode m_Panel;
    [Slot] private Label m_NameText, m_DescriptionText;

    private readonly List<UICardBriefItem> m_Items = new(4);
    private TaskHandle? m_State;

    /// <summary>It is seen now.</summary>
    public bool IsOpen => Node.Active && m_RootNode.LocalScale.X > 0;

    /// <param name="where">The card on the screen.</param>
    /// <param name="pointer">The press that has to last.</param>
    public void Assign(AutoGen.Card card, int level, UiNode where, PointerEvent pointer)
    {
        Node.Active = true;
        m_State?.Stop();
        m_RootNode.LocalScale = Vector3.Zero;
        if (!Assign(card, level))
        {
            Node.Active = false;
            return;
        }
        var place = where.WorldRect;
        if (((UiNode)Node).FromScreen(new(place.Center.X, place.Y + place.Height), out var top))
            m_RootNode.Position = new(top, 0);
        m_State = StartTask(DoShow(pointer, where));
    }

    /// <summary>Fills the rows; false when the card has none for here.</summary>
    public bool Assign(AutoGen.Card card, int level)
    {
        if (QXModuleManager.Assets is not { } collection)
            return false;
        var art = collection.GetCard(card.SerialNumber);
        var count = 0;
        foreach (var info in art.infoList)
        {
            if (!info.HasPresent(QXCard.Info.Present.Brief))
                continue;
            if (count == m_Items.Count)
                m_Items.Add(m_ItemPrefab.Instantiate(m_ItemsRoot));
            m_Items[count].Node.Active = true;
            m_Items[count++].Assign(info.icon, QXCard.Attribute2Str(info, info.GetValue(collection, card, level)));
        }
        for (var i = count; i < m_Items.Count; i++)
            m_Items[i].Node.Active = false;
        m_NameText.Text = art.name;
        m_DescriptionText.Text = art.description;
        return count > 0;
    }

    public void Hide()
    {
        if (!Node.Active)
            return;
        m_State?.Stop();
        m_State = StartTask(DoHide());
    }

    private IEnumerator DoShow(PointerEvent pointer, Node target)
    {
        yield return null;
        for (var end = Clock.Real + HoldTime; Clock.Real < end && pointer.Pressed == target;)
            yield return null;
        if (pointer.Pressed == target)
        {
            KeepInside();
            yield return QXAnimator.TweenScale(m_RootNode, Vector3.One, ScaleTime);
            while (pointer.Pressed == target)
                yield return null;
        }
        yield return DoHide();
    }

    private IEnumerator DoHide()
    {
        yield return QXAnimator.TweenScale(m_RootNode, Vector3.Zero, ScaleTime);
        Node.Active = false;
    }

    /// <summary>The panel moves aside as far as it would stick out.</summary>
    private void KeepInside()
    {
        var (all, panel, place) = (((UiNode)Node).Size, m_Panel.Size, m_RootNode.Position);
        var room = (all.X - panel.X) / 2;
        var above = place.Y + Rise + panel.Y - all.Y / 2;
        m_Panel.Position = new(Math.Clamp(place.X, -room, room) - place.X, Rise - MathF.Max(0, above), 0);
    }
}
