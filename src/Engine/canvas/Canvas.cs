using System.Numerics;

namespace Quorvex;

/// <summary>
/// Spreads its rectangle over the window, in front of the world. What stands under no canvas is neither drawn nor hit.
/// </summary>
public sealed class Canvas : Component
{
    /// <summary>The size that all screens are drawn for.</summary>
    public static readonly Vector2 Reference = new(1080, 1920);

    private static readonly List<Canvas> Shown = [];
    private int order;
    private float? pageShape;

    /// <summary>Size of the window in pixels. It can change between two frames.</summary>
    public static Vector2 Window { get; private set; } = new(720, 1280);

    /// <summary>The pixel at a part of the window, which is 1 by 1.</summary>
    public static Vector2 ToPixel(Vector2 part) => Window * part;

    /// <summary>Where a pixel lies on a plane over the whole window, counted from its middle.</summary>
    /// <param name="plane">The size of the plane.</param>
    public static Vector2 OnPlane(Vector2 pixel, Vector2 plane) => (pixel / Window - new Vector2(0.5f)) * plane;

    /// <summary>A node's place along the axes of a root, wherever that stands.</summary>
    public static Vector3 AlongRoot(Node node, Node? root) =>
        node.Parent is null || root is null ? node.LocalPosition : Vector3.TransformNormal(node.WorldPosition, root.FromWorld);

    /// <summary>The higher order lies in front.</summary>
    public int Order
    {
        get => order;
        set
        {
            order = value;
            if (Shown.Remove(this))
                Show();
        }
    }

    /// <summary>Width by height of a page that is always seen whole: wider windows keep its height, narrower ones its width.</summary>
    public float? PageShape
    {
        get => pageShape;
        set
        {
            pageShape = value;
            Spread();
        }
    }

    /// <summary>Pixels in a unit of what is drawn for the reference size and always seen whole.</summary>
    public static float PageScale => MathF.Min(Window.X / Reference.X, Window.Y / Reference.Y);

    /// <summary>Pixels in a unit. Without a page to keep in sight the reference width fills the window.</summary>
    public float Scale => pageShape <= Window.X / Window.Y ? Window.Y / Reference.Y : Window.X / Reference.X;

    /// <summary>
    /// Has other threads paint what a node will show, with all that is still hidden in it, so that no frame waits for it.
    /// </summary>
    public void PaintAhead(UiNode node) => CanvasView.Current?.Expect(node, Scale);

    /// <summary>Lays out all that is shown for another size; what is hidden follows when it appears.</summary>
    internal static void Resize(int width, int height)
    {
        Window = new(width, height);
        foreach (var canvas in Shown)
            canvas.Spread();
    }

    /// <summary>All that are shown, from back to front.</summary>
    internal static List<Canvas> All => Shown;

    /// <summary>The size of a canvas that keeps the reference width: the measure for what has no parent.</summary>
    internal static Vector2 RootSize => Window * (Reference.X / Window.X);

    protected override void OnCreate() => Spread();

    protected override void OnActivated()
    {
        Spread();
        Show();
    }

    protected override void OnDeactivated() => Shown.Remove(this);

    private void Spread()
    {
        if (Node is not UiNode root)
            return;
        root.AnchorMin = root.AnchorMax = root.Pivot = Vector2.Zero;
        root.Position = Vector3.Zero;
        root.Size = Window / Scale;
        root.RootScale = Scale;
    }

    private void Show()
    {
        var place = Shown.Count;
        while (place > 0 && Shown[place - 1].order > order)
            place--;
        Shown.Insert(place, this);
    }
}
