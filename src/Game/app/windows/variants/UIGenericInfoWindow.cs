namespace Quorvex.Game;

/// <summary>A small note beside what it explains. Any touch closes it.</summary>
public sealed class UIGenericInfoWindow : UIAnimatedWindow, IPointerDown
{
    private const float Margin = 24;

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
        Show();
        m_Layout.Width = preferredSize < 0 ? ownWidth : preferredSize;
        m_TitleText?.Text = title;
        m_ContentText.Text = content;
        m_Root.WorldPosition = where.WorldPosition;
        StayInside(m_Root);
    }

    protected override void OnCreate() => ownWidth = m_Layout.Width;

    public void OnPointerDown(PointerEvent pointer) => Close();

    private void StayInside(UiNode frame)
    {
        var (box, room, all) = (frame.WorldRect, ((UiNode)Node).WorldRect, ((UiNode)Node).Size);
        var margin = Margin * room.Width / all.X;
        var moved = UIAnimatedTagWindow.AdjustInnerWindowRect(
            box, new(room.X + margin, room.Y + margin, room.Width - 2 * margin, room.Height - 2 * margin));
        frame.WorldPosition += new Vector3(moved.X - box.X, moved.Y - box.Y, 0);
    }
}
