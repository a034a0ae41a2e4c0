using System.Numerics;

namespace Quorvex;

/// <summary>
/// A list of any length in which only the rows in view exist. Derived classes make and fill the rows; it stands on a scroll
/// view, whose first child holds them.
/// </summary>
/// <remarks>
/// Whatever comes, goes or grows, the topmost row in view keeps its place. Rows are measured when their texts stand, before
/// the frame is drawn, so nothing jumps.
/// </remarks>
public abstract partial class RecyclingList : Component
{
    private static readonly List<RecyclingList> Active = [];

    private readonly RowHeights rows = new();
    private readonly List<ItemHolder> visible = [], spare = [], unmeasured = [];
    private ScrollView view = null!;
    private UiNode content = null!;
    private Goal? goal;
    private int first; // the topmost item in view when the last frame was drawn
    private float endBefore;
    private float width; // of a row
    private bool isChanging, keepsEnd;

    /// <summary>True after its start; callers park content until then.</summary>
    public bool IsInitialized { get; private set; }

    public bool IsDragging => IsInitialized && view.IsDragging;

    /// <summary>A list that shows its end goes on showing it.</summary>
    public bool StickToEnd { get; set; }

    /// <summary>Distance between rows.</summary>
    public float Gap { get => rows.Gap; set => rows.Gap = value; }

    /// <summary>Left, top, right and bottom distance from the edge.</summary>
    public Vector4 Padding { get; set; }

    /// <summary>Width of a row with its padding. It is narrower where there is less room.</summary>
    public float Lane { get; set; } = Canvas.Reference.X;

    /// <summary>So many stand side by side where there is room.</summary>
    public int Most { get; set; } = 1;

    /// <summary>1 shows the top, 0 the end.</summary>
    public float Position
    {
        get => IsInitialized ? view.Position : 1;
        set
        {
            if (!IsInitialized)
                return;
            goal = null;
            view.Position = value;
        }
    }

    public Signal<float> PositionChanged { get; } = new();

    /// <summary>Number of items.</summary>
    public int Count => rows.Count;

    /// <summary>The rows that exist, from top to end.</summary>
    public IReadOnlyList<ItemHolder> Visible => visible;

    /// <summary>Null when the item is not shown.</summary>
    public ItemHolder? HolderOf(int item)
    {
        foreach (var holder in visible)
            if (holder.ItemIndex == item)
                return holder;
        return null;
    }

    /// <summary>Starts over with this many items, at the top or, where it sticks to it, at the end.</summary>
    public void Reset(int count)
    {
        while (visible.Count > 0)
            PutAway(visible[^1]);
        rows.Reset(count);
        (first, goal, isChanging, keepsEnd) = (0, null, true, StickToEnd);
        if (IsInitialized)
            Position = 1;
    }

    /// <summary>Rows of all other items stay as they are.</summary>
    public void Insert(int at, int count)
    {
        BeginChange();
        var top = visible.Count > 0 ? rows.Top(first) : 0;
        rows.Insert(at, count);
        foreach (var holder in visible)
            if (holder.ItemIndex >= at)
                holder.ItemIndex += count;
        if (goal is { } wanted && wanted.Item >= at)
            goal = wanted with { Item = wanted.Item + count };
        if (at > first || visible.Count == 0)
            return;
        first += count;
        Shift(rows.Top(first) - top);
    }

    /// <summary>Rows of all other items stay as they are.</summary>
    public void Remove(int at, int count)
    {
        BeginChange();
        var top = rows.Top(first);
        for (var i = visible.Count - 1; i >= 0; i--)
            if (visible[i].ItemIndex >= at + count)
                visible[i].ItemIndex -= count;
            else if (visible[i].ItemIndex >= at)
                PutAway(visible[i]);
        if (goal is { } wanted && wanted.Item >= at)
            goal = wanted.Item < at + count ? null : wanted with { Item = wanted.Item - count };
        rows.Remove(at, count);
        first -= Math.Clamp(first - at, 0, count);
        Shift(rows.Top(first) - top);
    }

    /// <summary>Fills the rows that are shown anew.</summary>
    public void Refresh()
    {
        foreach (var holder in visible.ToArray())
        {
            Try(BeforeRecycle, holder);
            Fill(holder);
        }
    }

    /// <summary>Brings a point of a row to a point of the view, as far as the list reaches.</summary>
    /// <param name="item">Its number.</param>
    /// <param name="inView">0 is the view's upper edge, 1 the lower.</param>
    /// <param name="inItem">0 is the row's upper edge, 1 the lower.</param>
    /// <param name="seconds">0 goes there at once.</param>
    public void ScrollTo(int item, float inView = 0, float inItem = 0, float seconds = 0)
    {
        if (item < 0 || item >= Count)
            return;
        if (IsInitialized)
            view.Halt();
        goal = new(item, inView, inItem, seconds, 0, IsInitialized ? view.Stops : 0);
    }

    /// <summary>Sets the height of a row, every frame if need be; its lower edge keeps its place. False when it is not shown.</summary>
    public bool ResizeItem(int item, float height)
    {
        if (HolderOf(item) is not { } holder)
            return false;
        BeginChange();
        holder.Resize(height);
        Shift(height - rows[item]);
        rows[item] = height;
        return true;
    }

    /// <summary>Makes a row: mostly <see cref="ItemHolder.Init"/> with a template.</summary>
    protected abstract ItemHolder CreateViewsHolder(int item);

    /// <summary>Fills a row for its <see cref="ItemHolder.ItemIndex"/>.</summary>
    protected abstract void UpdateViewsHolder(ItemHolder holder);

    /// <summary>Whether a row may be used for another item.</summary>
    protected virtual bool IsRecyclable(ItemHolder holder, int item) => true;

    /// <summary>The row is about to be filled anew or put away.</summary>
    protected virtual void BeforeRecycle(ItemHolder holder) { }

    /// <summary>The row has been measured after it was filled.</summary>
    protected virtual void OnItemHeightChangedPreTwinPass(ItemHolder holder) { }

    protected override void OnStart()
    {
        view = Node.Get<ScrollView>() ?? Node.Add<ScrollView>();
        if (Node.Children.Count == 0)
            new UiNode { Name = "Rows" }.SetParent(Node);
        content = (UiNode)Node.Children[0];
        content.Place("top fill", new(float.NaN, 0));
        view.Changed.Add(() => PositionChanged.Raise(Position));
        IsInitialized = true;
    }

    protected override void OnActivated() => Active.Add(this);

    protected override void OnDeactivated() => Active.Remove(this);

    private protected override void OnAnimate()
    {
        if (goal is not { } wanted || !IsInitialized)
            return;
        if (view.IsDragging || view.IsAnimating || view.Stops != wanted.Stops)
        {
            goal = null;
            return;
        }
        if (wanted.Seconds <= 0)
            return;
        // A part of the way that is left, so that it arrives wherever the row has moved meanwhile.
        var (before, now) = (Ease.Smooth(wanted.Passed), Ease.Smooth(Math.Min(1, wanted.Passed + (float)(Clock.RealDelta / wanted.Seconds))));
        if (before < 1)
            view.Shift(new(0, (PlaceOf(wanted) - view.Offset.Y) * (now - before) / (1 - before)));
        goal = wanted with { Passed = wanted.Passed + (float)(Clock.RealDelta / wanted.Seconds) };
    }

    private float PlaceOf(Goal wanted) =>
        Math.Clamp(Padding.Y + rows.Top(wanted.Item) + wanted.InItem * rows[wanted.Item] - wanted.InView * ViewHeight, 0, End);

    private void BeginChange()
    {
        if (isChanging)
            return;
        isChanging = true;
        keepsEnd = StickToEnd && goal is null && (!IsInitialized || view.Offset.Y >= endBefore - 1);
    }

    private void Shift(float way)
    {
        if (IsInitialized && way != 0)
            view.Shift(new(0, way));
    }

    /// <param name="Passed">The part of the time that has passed.</param>
    /// <param name="Stops">How often the view had been stopped at the start.</param>
    private readonly record struct Goal(int Item, float InView, float InItem, float Seconds, float Passed, int Stops);
}
