namespace Quorvex.Game;

/// <summary>For popups beside what they explain: in another window that stands elsewhere, and its row may be somebody else's.</summary>
public sealed class ClosesOnResize : Component
{
    private Vector2 size;

    protected override void OnActivated() => size = Canvas.Window;

    protected override void OnFrame()
    {
        if (size == Canvas.Window)
            return;
        size = Canvas.Window;
        Node.Get<UIGenericWindow>()?.Close();
    }
}
