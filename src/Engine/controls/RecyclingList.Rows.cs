namespace Quorvex;

/// <summary>Measuring, placing and reusing the rows.</summary>
public abstract partial class RecyclingList
{
    /// <summary>Rows whose heights never settle must not hold up the frame.</summary>
    private const int MostPasses = 20;

    private static (long Frame, int Count) passes;

    /// <summary>Where rows are made.</summary>
    internal static Node? Filling { get; private set; }

    /// <summary>Measures, places and makes rows in all lists; true when there are new ones that have yet to start.</summary>
    internal static bool SettleAll()
    {
        passes = passes.Frame == Clock.Frame ? (Clock.Frame, passes.Count + 1) : (Clock.Frame, 1);
        var isNew = false;
        for (var i = 0; i < Active.Count; i++)
            isNew |= Active[i].IsInitialized && Active[i].Settle();
        return isNew && passes.Count < MostPasses;
    }

    private float ViewHeight => view.Rectangle.Size.Y;

    private float End => MathF.Max(0, Padding.Y + rows.Total + Padding.W - ViewHeight);

    private bool Settle()
    {
        Spread();
        Measure();
        var height = Padding.Y + rows.Total + Padding.W;
        if (content.Size.Y != height)
        {
            BeginChange();
            content.Size = content.Size with { Y = height };
        }
        if (goal is { } wanted && (wanted.Seconds <= 0 || wanted.Passed >= 1))
            Shift(PlaceOf(wanted) - view.Offset.Y);
        else if (isChanging && !view.IsDragging)
            Shift((keepsEnd ? End : Math.Clamp(view.Offset.Y, 0, End)) - view.Offset.Y);

        if (Show())
            return true;
        if (goal is { } reached && (reached.Seconds <= 0 || reached.Passed >= 1))
            goal = null;
        (isChanging, endBefore) = (false, End);
        return false;
    }

    /// <summary>Gives the rows their lanes. The topmost in view stays there.</summary>
    private void Spread()
    {
        var room = view.Rectangle.Size.X;
        var (now, across) = (MathF.Min(Lane, room) - Padding.X - Padding.Z, Math.Clamp((int)(room / Lane), 1, Most));
        if (now == width && across == rows.Across)
            return;
        BeginChange();
        var top = Count == 0 ? 0 : rows.Top(first);
        (width, rows.Across) = (now, across);
        foreach (var holder in visible)
            holder.TakeOwnSize(width);
        if (Count > 0)
            Shift(rows.Top(first) - top);
    }

    private void Measure()
    {
        foreach (var holder in visible)
        {
            var (now, before) = (holder.Root.Size.Y, rows[holder.ItemIndex]);
            if (now != before || unmeasured.Count > 0)
            {
                if (now != before)
                    BeginChange();
                var top = holder.ItemIndex < first ? rows.Top(first) : 0;
                rows[holder.ItemIndex] = now;
                if (holder.ItemIndex < first)
                    Shift(rows.Top(first) - top);
            }
        }
        if (unmeasured.Count == 0)
            return;
        ItemHolder[] filled = [.. unmeasured];
        unmeasured.Clear();
        foreach (var holder in filled)
            Try(OnItemHeightChangedPreTwinPass, holder);
    }

    /// <summary>Gives every item in view a row, and takes it from the others.</summary>
    private bool Show()
    {
        var (top, foot) = (view.Offset.Y - Padding.Y, view.Offset.Y - Padding.Y + ViewHeight);
        var from = rows.At(top);
        while (from < Count - 1 && rows.Foot(from) <= top)
            from++;
        var to = from;
        while (to < Count && rows.Top(to) < foot)
            to++;
        for (var i = visible.Count - 1; i >= 0; i--)
            if (visible[i].ItemIndex < from || visible[i].ItemIndex >= to)
                PutAway(visible[i]);

        var isNew = false;
        for (var item = from; item < to; item++)
        {
            if (item - from >= visible.Count || visible[item - from].ItemIndex != item)
            {
                visible.Insert(item - from, Take(item));
                Fill(visible[item - from]);
                isNew = true;
            }
            var root = visible[item - from].Root;
            var place = -Padding.Y - rows.Top(item) - visible[item - from].Drop;
            var aside = rows.Across > 1 ? (item % rows.Across - (rows.Across - 1) / 2f) * Lane : root.Position.X;
            if (root.Position is var now && (now.Y != place || now.X != aside))
                root.Position = new(aside, place, now.Z);
        }
        if (first < from || first >= to || !isNew)
            first = from;
        return isNew;
    }

    private ItemHolder Take(int item)
    {
        for (var i = spare.Count - 1; i >= 0; i--)
            if (IsRecyclable(spare[i], item))
            {
                var holder = spare[i];
                spare.RemoveAt(i);
                holder.ItemIndex = item;
                return holder;
            }
        Filling = content;
        try
        {
            var made = CreateViewsHolder(item);
            made.ItemIndex = item;
            return made;
        }
        catch (Exception exception)
        {
            // The others shall still be seen.
            Log.Exception(exception);
            var empty = new ItemHolder();
            empty.Init(new UiNode { Name = "Failed" }, item);
            return empty;
        }
        finally
        {
            Filling = null;
        }
    }

    private void Fill(ItemHolder holder)
    {
        holder.TakeOwnSize(width);
        holder.Root.Active = true;
        Try(UpdateViewsHolder, holder);
        if (!unmeasured.Contains(holder))
            unmeasured.Add(holder);
    }

    private void PutAway(ItemHolder holder)
    {
        visible.Remove(holder);
        unmeasured.Remove(holder);
        Try(BeforeRecycle, holder);
        holder.Root.Active = false;
        spare.Add(holder);
    }

    /// <summary>A row that fails costs only itself.</summary>
    private static void Try(Action<ItemHolder> call, ItemHolder holder)
    {
        try
        {
            call(holder);
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
    }
}
