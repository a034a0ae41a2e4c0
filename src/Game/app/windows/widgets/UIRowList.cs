namespace Quorvex.Game;

/// <summary>
/// A list of any length whose rows are copies of one template with a component that fills them:
/// <c>m_List.Show(mails, (UIMailRow row, KSMailContent mail) => row.Assign(mail))</c>. When it opens, or gets its first rows,
/// they rise into place one after another.
/// </summary>
public sealed class UIRowList : RecyclingList
{
    private const double ArrivalTime = 0.18, ArrivalPause = 0.03;
    private const float ArrivalWay = 40;

    /// <summary>All further rows come with the last of these.</summary>
    private const int SeparateArrivals = 8;

    [Slot] private UiNode m_RowPrefab;

    private Action<Node, int> fill = static (_, _) => { };
    private double arrival;
    private bool isEmpty = true, isArriving;

    /// <summary>Starts over at the top. The list may be changed afterwards together with <see cref="RecyclingList.Insert"/> and the like.</summary>
    public void Show<TRow, TItem>(IReadOnlyList<TItem> items, Action<TRow, TItem> show) where TRow : Component
    {
        fill = (row, item) => show(row.Get<TRow>() ?? throw new InvalidOperationException($"the row of {Node.Name} has no {typeof(TRow).Name}"), items[item]);
        Reset(items.Count);
    }

    protected override ItemHolder CreateViewsHolder(int item)
    {
        var holder = new RowHolder();
        holder.Init(m_RowPrefab, item);
        return holder;
    }

    protected override void UpdateViewsHolder(ItemHolder holder)
    {
        fill(holder.Root, holder.ItemIndex);
        if (isEmpty)
            Begin();
        Arrive(holder);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        Begin();
        ArriveAll();
    }

    protected override void OnFrame()
    {
        isEmpty |= Count == 0;
        if (!isArriving)
            return;
        isArriving = Clock.Real - arrival < ArrivalTime + SeparateArrivals * ArrivalPause;
        ArriveAll();
    }

    private void Begin() => (isEmpty, isArriving, arrival) = (false, true, Clock.Real);

    private void ArriveAll()
    {
        for (var i = 0; i < Visible.Count; i++)
            Arrive(Visible[i]);
    }

    private void Arrive(ItemHolder holder)
    {
        if (holder is not RowHolder row)
            return;
        var wait = Math.Min(SeparateArrivals, holder.ItemIndex - Visible[0].ItemIndex) * ArrivalPause;
        var way = Ease.OutCircular((float)Math.Clamp((Clock.Real - arrival - wait) / ArrivalTime, 0, 1));
        (row.Fade.Alpha, row.Drop) = (way, ArrivalWay * (1 - way));
    }

    private sealed class RowHolder : ItemHolder
    {
        public Group Fade { get; private set; } = null!;

        protected override void CollectViews() => Fade = Root.Add<Group>();
    }
}
