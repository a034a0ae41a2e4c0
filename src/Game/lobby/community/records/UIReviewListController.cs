namespace Quorvex.Game;

/// <summary>Recorded battles. Those of two players and those of four have rows of their own.</summary>
public sealed class UIReviewListController : RecyclingList
{
    [Slot] private UIReviewItem m_ReviewItemPrefab, m_Review2v2ItemPrefab;

    private List<AutoGen.GameRecord> records = [];
    private GameRecordListType type;

    public void ResetContent(IEnumerable<AutoGen.GameRecord> shown, GameRecordListType listType)
    {
        (records, type) = ([.. shown.Where(IsKnown)], listType);
        Reset(records.Count);
    }

    protected override ItemHolder CreateViewsHolder(int item)
    {
        var holder = new ItemHolder();
        holder.Init((records[item].PlayerCount == 4 ? m_Review2v2ItemPrefab : m_ReviewItemPrefab).Node, item);
        return holder;
    }

    protected override void UpdateViewsHolder(ItemHolder holder) =>
        holder.Root.Get<UIReviewItem>()!.ResetContent(records[holder.ItemIndex], type);

    protected override bool IsRecyclable(ItemHolder holder, int item) =>
        holder.Root.Get<UIReviewItem>()?.PlayerCount == records[item].PlayerCount;

    private static bool IsKnown(AutoGen.GameRecord record)
    {
        if (record.PlayerCount is 2 or 4)
            return true;
        Log.Error($"Unrecognized player count: {record.PlayerCount}");
        return false;
    }
}
