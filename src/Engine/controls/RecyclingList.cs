namespace Quorvex;

/// <summary>
/// A list of any length in which only the rows in view exist. Derived classes make and fill the rows; it stands on a node
/// whose rectangle is the view.
/// </summary>
public abstract class RecyclingList : Component
{
    /// <summary>True after its start; callers park content until then.</summary>
    public bool IsInitialized { get; private set; }
    public bool IsDragging { get; private set; }

    /// <summary>A list that shows its end goes on showing it.</summary>
    public bool StickToEnd { get; set; }

    /// <summary>1 shows the top, 0 the end.</summary>
    public float Position { get; set; } = 1;
    public Signal<float> PositionChanged { get; } = new();

    /// <summary>The rows that exist, from top to end.</summary>
    public IReadOnlyList<ItemHolder> Visible { get; } = [];

    /// <summary>Null when the item is not shown.</summary>
    public ItemHolder? HolderOf(int item) => throw new NotImplementedException($"{item}");

    /// <summary>Starts over with this many items.</summary>
    public void Reset(int count) => throw new NotImplementedException($"{count}");

    /// <summary>Rows of all other items stay as they are.</summary>
    public void Insert(int at, int count) => throw new NotImplementedException($"{at} {count}");

    /// <summary>Rows of all other items stay as they are.</summary>
    public void Remove(int at, int count) => throw new NotImplementedException($"{at} {count}");

    /// <summary>Fills the rows that are shown anew.</summary>
    public void Refresh() => throw new NotImplementedException();

    /// <summary>Brings the point <paramref name="inItem"/> of a row to the point <paramref name="inView"/> of the view.</summary>
    /// <param name="item">Its number.</param>
    /// <param name="inView">0 is the upper edge, 1 the lower.</param>
    /// <param name="inItem">0 is the upper edge, 1 the lower.</param>
    /// <param name="seconds">0 goes there at once.</param>
    public void ScrollTo(int item, float inView = 0, float inItem = 0, float seconds = 0) => throw new NotImplementedException($"{item} {inView} {inItem} {seconds}");

    /// <summary>Sets the height of a row, every frame if need be; its lower edge keeps its place. False when it is not shown.</summary>
    public bool ResizeItem(int item, float height) => throw new NotImplementedException($"{item} {height}");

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
}
