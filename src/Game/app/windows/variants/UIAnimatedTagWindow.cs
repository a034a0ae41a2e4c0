namespace Quorvex.Game;

/// <summary>A popup that grows out of the element it belongs to, as wide as that one where it can be.</summary>
public class UIAnimatedTagWindow : UIGenericWindow
{
    private static readonly FadeDescriptor Open = new(0.75f, 1, Ease.OutBack, 0.25f), Shut = new(1, 0.25f, Ease.InBack, 0.25f);

    [Slot] protected UiNode m_TagFrame;
    [Slot] protected bool m_RebuildLayout, m_InnerWindow;
    [Slot] protected MinMaxValue m_Scale = new();

    private float m_CurrentSize = 1;
    private UiNode? m_CurrentTagTo;

    /// <summary>How small and how large the frame may get.</summary>
    public sealed class MinMaxValue
    {
        public float Min = 1, Max = 1;
    }

    public void Show(UiNode? tagTo)
    {
        m_CurrentTagTo = tagTo;
        Show();
    }

    protected override IEnumerator OnFade(bool isOpen)
    {
        if (isOpen)
            Place();
        return (isOpen ? Open : Shut).Play(m_TagFrame, m_CanvasGroup, isOpen, m_CurrentSize);
    }

    /// <summary>Moves a rectangle into a room; where it is too large its lower left corner gives way.</summary>
    internal static Rect AdjustInnerWindowRect(Rect rect, Rect room)
    {
        if (rect.X < room.X) rect = rect with { X = room.X };
        if (rect.Y < room.Y) rect = rect with { Y = room.Y };
        if (rect.Right > room.Right) rect = rect with { X = room.Right - rect.Width };
        if (rect.Top > room.Top) rect = rect with { Y = room.Top - rect.Height };
        return rect;
    }

    private void Place()
    {
        m_TagFrame.LocalScale = Vector3.One;
        if (m_CurrentTagTo.Live() is not { } tagTo)
        {
            m_CurrentSize = 1;
            m_TagFrame.Position = Vector3.Zero;
            return;
        }
        if (m_RebuildLayout)
            m_TagFrame.Get<LayoutGroup>()?.Rebuild();
        var (target, frame) = (tagTo.WorldRect, m_TagFrame.WorldRect);
        m_CurrentSize = Math.Clamp(target.Width / frame.Width, m_Scale.Min, m_Scale.Max);
        var size = frame.Size * m_CurrentSize;
        var place = new Rect(target.Center.X - size.X / 2, target.Top, size.X, size.Y);
        if (m_InnerWindow)
            place = AdjustInnerWindowRect(place, ((UiNode)Node).WorldRect);

        // The frame grows around its pivot, so that is what has to stand in the right place.
        m_TagFrame.WorldPosition = new(place.X + place.Width * m_TagFrame.Pivot.X, place.Y + place.Height * m_TagFrame.Pivot.Y, m_TagFrame.WorldPosition.Z);
    }
}
