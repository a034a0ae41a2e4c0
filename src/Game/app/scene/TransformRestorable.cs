namespace Quorvex.Game;

/// <summary>
/// Lifts an object above what covers it, and puts it back. An empty node keeps its place meanwhile, so that the others do not
/// close up.
/// </summary>
public class TransformRestorable : Component
{
    private UiNode? place;
    private Group? opened;
    private LayoutSize? kept;
    private Vector3 seenAt;
    private (Quaternion Rotation, Vector3 Scale) before;

    /// <summary>It stays where it is seen.</summary>
    public static T Lift<T>(Node target, Node parentToChange) where T : TransformRestorable, new()
    {
        var lift = target.Add<T>();
        lift.SetParent(parentToChange);
        return lift;
    }

    public void SetParent(Node parentToChange)
    {
        var own = (UiNode)Node;
        before = (own.LocalRotation, own.LocalScale);
        place = new UiNode { Name = "Place", AnchorMin = own.AnchorMin, AnchorMax = own.AnchorMax, Pivot = own.Pivot, Size = own.Size, Position = own.Position };
        var (parent, index) = (own.Parent, own.Index);
        own.SetParent(parentToChange, keepWorld: true); // first, or its row would make room for both
        place.SetParent(parent);
        place.Index = index;
        if (Node.Get<LayoutSize>() is null)
        {
            kept = Node.Add<LayoutSize>(); // its row decides its size no longer
            (kept.Width, kept.Height) = (place.Size.X, place.Size.Y);
        }
        seenAt = place.WorldPosition;
        // Some pages take the touches of all that lies on them.
        if (Node.Get<Group>() is { Blocks: false } group)
            (opened = group).Blocks = true;
    }

    /// <summary>It belongs where another object is by now, and will return there.</summary>
    public void MovePlaceTo(UiNode? target)
    {
        if (place is { IsDestroyed: false, Parent: UiNode parent })
            place.Position = new(KSGameTools.GetRelativePosition(target, parent), 0);
    }

    /// <summary>A list that holds its place shows it in the middle.</summary>
    public void BringIntoView()
    {
        if (place is { IsDestroyed: false })
            place.GetAbove<ScrollView>()?.Align(place, new(0.5f), new(0.5f));
    }

    /// <summary>Its place moves when the window changes its size, and it goes with what it was lifted from.</summary>
    protected override void OnLateFrame()
    {
        if (place is not { IsDestroyed: false })
            return;
        if (!place.IsActive)
            RestoreAndDestroy();
        else if (place.WorldPosition is var now && now != seenAt)
            Node.WorldPosition = seenAt = now;
    }

    public void RestoreAndDestroy()
    {
        if (IsDestroyed)
            return;
        opened?.Blocks = false;
        kept?.Remove();
        if (place is { IsDestroyed: false, Parent: { } parent })
        {
            var own = (UiNode)Node;
            own.SetParent(parent, keepWorld: true);
            own.Index = place.Index;
            own.Position = place.Position;
            (own.LocalRotation, own.LocalScale) = before;
            place.Destroy();
        }
        else if (place is not null)
            Node.Destroy(); // so has everything around its place
        Remove();
    }
}

/// <summary>The same for the tutorial, which may wait until the object is tapped.</summary>
public sealed class TrainingUIMarkHelper : TransformRestorable, IPointerClick
{
    private bool m_IsClicked;

    public void OnPointerClick(PointerEvent pointer) => m_IsClicked = true;

    /// <summary>Ends also when the object is switched off.</summary>
    public IEnumerator WaitClick()
    {
        m_IsClicked = false;
        var inner = Node.GetBelow<Control>() is { } control && control.Node != Node ? UIGestureClickHelper.Create(control.Node, () => m_IsClicked = true) : null;
        while (IsActive && !m_IsClicked)
            yield return null;
        inner?.Remove();
    }
}

/// <summary>Hears of the taps on an object, beside whatever else does.</summary>
public sealed class UIGestureClickHelper : Component, IPointerDown, IPointerClick
{
    private Action onClick = static () => { };

    public static UIGestureClickHelper Create(Node target, Action callback)
    {
        var helper = target.Add<UIGestureClickHelper>();
        helper.onClick = callback;
        return helper;
    }

    /// <summary>Keeps the press, which else would go to whatever lies around the object.</summary>
    public void OnPointerDown(PointerEvent pointer) { }

    public void OnPointerClick(PointerEvent pointer) => onClick();
}
