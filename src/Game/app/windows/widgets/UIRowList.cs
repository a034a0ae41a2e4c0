namespace Quorvex.Game;

/// <summary>
/// A list of any length whose rows are copies of one template with a component that fills them:
/// <c>m_List.Show(mails, (UIMailRow row, KSMailContent mail) => row.Assign(mail))</c>.
/// </summary>
public sealed class UIRowList : RecyclingList
{
    [Slot] private UiNode m_RowPrefab;

    private Action<Node, int> fill = static (_, _) => { };

    /// <summary>Starts over at the top. The list may be changed afterwards together with <see cref="RecyclingList.Insert"/> and the like.</summary>
    public void Show<TRow, TItem>(IReadOnlyList<TItem> items, Action<TRow, TItem> show) where TRow : Component
    {
        fill = (row, item) => show(row.Get<TRow>() ?? throw new InvalidOperationException($"the row of {Node.Name} has no {typeof(TRow).Name}"), items[item]);
        Reset(items.Count);
    }

    protected override ItemHolder CreateViewsHolder(int item)
    {
        var holder = new ItemHolder();
        holder.Init(m_RowPrefab, item);
        return holder;
    }

    protected override void UpdateViewsHolder(ItemHolder holder) => fill(holder.Root, holder.ItemIndex);
}
