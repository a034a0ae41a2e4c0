namespace Quorvex.Game;

/// <summary>A small note beside what it explains. Any touch closes it.</summary>
public sealed class UIGenericInfoWindow : UIAnimatedWindow, IPointerDown
{
    [Slot] private UiNode m_Root;
    [Slot] private Label m_ContentText;
    [Slot] private LayoutSize m_Layout;

    private float ownWidth;

    /// <param name="title">Its first line.</param>
    /// <param name="content">What it tells.</param>
    /// <param name="preferredSize">Its width; below 0 that of its template.</param>
    /// <param name="where">What it explains.</param>
    public void Show(string title, string content, int preferredSize, UiNode where)
    {
        m_Layout.Width = preferredSize < 0 ? ownWidth : preferredSize;
        Show();
        m_TitleText?.Text = title;
        m_ContentText.Text = content;
        m_Root.WorldPosition = where.WorldPosition;
        StayInside(m_Root);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ownWidth = m_Layout.Width;
    }

    public void OnPointerDown(PointerEvent pointer) => Close();

    private void StayInside(UiNode frame)
    {
        var (box, room) = (frame.WorldRect, ((UiNode)Node).WorldRect);
        var moved = UIAnimatedTagWindow.AdjustInnerWindowRect(box, room);
        frame.WorldPosition += new System.Numerics.Vector3(moved.X - box.X, moved.Y - box.Y, 0);
    }
}
