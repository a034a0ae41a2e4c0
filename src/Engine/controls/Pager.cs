namespace Quorvex;

/// <summary>
/// Its children are pages side by side, swiped or set; those that are switched off do not count. The operations
/// OnPageEnter and OnPageLeave of a page's own components are called, for the first page too.
/// </summary>
public sealed class Pager : Graphic, IBeginDrag, IDrag, IEndDrag
{
    private const float SmoothTime = 0.11f;

    /// <summary>In widths of a tall window, for a page may be much wider than a hand's way: what turns it, and what does in a second.</summary>
    private const float Turn = 1 / 3f, Flick = 0.5f;

    private readonly List<UiNode> pages = [];
    private int current;
    private UiNode? entered;
    private float place, speed, drawn, caught;
    private bool isDragging, hasStarted;

    /// <summary>The page that is shown or on its way; setting it glides there.</summary>
    public int Current
    {
        get => current;
        set
        {
            if (!hasStarted)
                current = value;
            else if (value != current && value >= 0 && value < Count)
                Enter(value);
        }
    }

    /// <summary>Number of pages.</summary>
    public int Count => Pages.Count;

    /// <summary>Those that are switched on, in their order.</summary>
    public IReadOnlyList<UiNode> Pages
    {
        get
        {
            Collect();
            return pages;
        }
    }

    /// <summary>Dragged, or on its way to a page.</summary>
    public bool IsMoving => isDragging || place != current;

    internal override bool Cuts => true;

    /// <summary>Off leaves moving to code.</summary>
    public bool Interactive { get; set; } = true;

    /// <summary>Toggles that show the current page and set it when they are switched on.</summary>
    public ToggleGroup? Marks { get; set; }

    public Signal<int> PageChanged { get; } = new();

    public void OnBeginDrag(PointerEvent pointer)
    {
        if (DragWay.HandsOn(this, pointer, horizontal: Interactive, vertical: false))
            return;
        if (!Interactive)
            pointer.Dragged = null;
        else
            Catch();
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (!Interactive)
            return;
        if (!isDragging) // taken over from another
            Catch();
        var way = -DragWay.In(Rectangle, pointer).X / MathF.Max(1, Rectangle.Size.X);
        if ((place < 0 && way < 0) || (place > Count - 1 && way > 0))
            way *= 0.35f;
        place += way;
        drawn += way;
        Arrange();
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        if (!isDragging)
            return;
        isDragging = false;
        var hands = MathF.Max(1, Rectangle.Size.X / Canvas.Reference.X);
        var way = MathF.Abs(speed) * hands >= Flick ? speed : MathF.Abs(place - caught) * hands >= Turn ? place - caught : 0;
        var next = way > 0 ? MathF.Floor(place) + 1 : way < 0 ? MathF.Ceiling(place) - 1 : current;
        // One swipe turns one page.
        var page = Math.Clamp((int)next, Math.Max(0, current - 1), Math.Max(0, Math.Min(Count - 1, current + 1)));
        if (page != current)
            Enter(page);
    }

    protected internal override void Draw(Painter painter, Rect box)
    {
        if (IsMoving)
            painter.SlidIn = painter.Frame;
    }

    protected override void OnStart()
    {
        hasStarted = true;
        if (Marks is { } marks)
            marks.SwitchedOn += Follow;
        place = current = Math.Clamp(current, 0, Math.Max(0, Count - 1));
        // A page starts before it is entered.
        foreach (var component in current < pages.Count ? pages[current].Components.ToArray() : [])
            component.Begin();
        Tell(current < pages.Count ? pages[current] : null);
        Arrange();
    }

    protected override void OnDeactivated()
    {
        isDragging = false;
        (place, speed) = (current, 0);
    }

    protected override void OnDestroyed()
    {
        if (Marks is { } marks)
            marks.SwitchedOn -= Follow;
    }

    private protected override void OnAnimate()
    {
        if (!hasStarted)
            return;
        Collect();
        FollowPages();
        var seconds = Math.Min(Clock.RealDelta, 0.1);
        if (isDragging && seconds > 0)
        {
            speed = float.Lerp(speed, drawn / (float)seconds, MathF.Min(1, (float)seconds * 20));
            drawn = 0;
        }
        else if (place != current)
        {
            place = Motion.SmoothDamp(place, current, ref speed, SmoothTime, seconds);
            if (MathF.Abs(place - current) < 0.0005f)
                (place, speed) = (current, 0);
        }
        Arrange();
    }

    private void Catch() => (isDragging, speed, drawn, caught) = (true, 0, 0, place);

    private void Enter(int page)
    {
        current = page;
        Tell(pages[page]);
        PageChanged.Raise(page);
    }

    private void Tell(UiNode? page)
    {
        entered.Live()?.Send("OnPageLeave");
        entered = page;
        page?.Send("OnPageEnter");
        if (Marks is { } marks && current < marks.Members.Count)
            marks.Members[current].IsOn = true;
    }

    private void Follow(Toggle mark) => Current = Marks!.Members.IndexOf(mark);

    /// <summary>Where pages came or went, the one that is shown stays, if it can.</summary>
    private void FollowPages()
    {
        if (entered is null ? pages.Count == 0 : current < pages.Count && pages[current] == entered)
            return;
        var now = entered is null ? -1 : pages.IndexOf(entered);
        if (now >= 0)
        {
            place += now - current;
            current = now;
            return;
        }
        current = Math.Clamp(current, 0, Math.Max(0, pages.Count - 1));
        place = Math.Clamp(place, 0, Math.Max(0, pages.Count - 1));
        Tell(current < pages.Count ? pages[current] : null);
        if (pages.Count > 0)
            PageChanged.Raise(current);
    }

    private void Collect()
    {
        pages.Clear();
        foreach (var child in Node.Children)
            if (child is UiNode { Active: true } page)
                pages.Add(page);
    }

    private void Arrange()
    {
        var width = Rectangle.Size.X;
        for (var i = 0; i < pages.Count; i++)
            if (pages[i].Position is var now && now.X != (i - place) * width)
                pages[i].Position = now with { X = (i - place) * width };
    }
}
