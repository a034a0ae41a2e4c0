namespace Quorvex;

/// <summary>
/// Its children are pages side by side, swiped or set. The operations OnPageEnter and OnPageLeave of a page's own
/// components are called, for the first page too.
/// </summary>
public sealed class Pager : Graphic
{
    private int current;

    /// <summary>The page that is shown or on its way; setting it glides there.</summary>
    public int Current
    {
        get => current;
        set
        {
            if (current == value)
                return;
            current = value;
            PageChanged.Raise(value);
        }
    }

    /// <summary>Number of pages.</summary>
    public int Count => Node.Children.Count;

    /// <summary>Dragged, or on its way to a page.</summary>
    public bool IsMoving { get; private set; }

    /// <summary>Off leaves moving to code.</summary>
    public bool Interactive { get; set; } = true;

    /// <summary>Toggles that show the current page and set it when tapped.</summary>
    public Toggle[] Marks { get; set; } = [];

    public Signal<int> PageChanged { get; } = new();

    protected internal override void Draw(Painter painter, Rect box)
    {
    }
}
