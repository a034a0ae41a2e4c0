namespace Quorvex.Server;

/// <summary>Things on their way to a player: cards, items and, as records too, money.</summary>
public sealed class Goods
{
    public static readonly CoreID GoldID = new(AutoGen.Resources.Category, KSGlobalDefine.RESOURCE_GOLD_ID);
    public static readonly CoreID DiamondID = new(AutoGen.Resources.Category, KSGlobalDefine.RESOURCE_STONE_ID);
    public static readonly CoreID TicketID = new(AutoGen.Resources.Category, KSGlobalDefine.RESOURCE_FRIENDS_VOUCHER_ID);

    private readonly OrderedDictionary<CoreID, int> counts = [];

    public IEnumerable<KeyValuePair<CoreID, int>> All => counts;

    public int Gold => counts.GetValueOrDefault(GoldID);
    public int Diamonds => counts.GetValueOrDefault(DiamondID);

    // Screens are told a count and the template that it counts.
    public List<List<int>> Cards => Told(id => id.Category == AutoGen.Card.Category);
    public List<List<int>> Chips => Told(KSChestConfigDataCenter.IsChip);
    public List<List<int>> Materials => Told(id => id.Category == AutoGen.Item.Category && !KSChestConfigDataCenter.IsChip(id));

    public void Add(CoreID id, long count)
    {
        if (count > 0) counts[id] = Sum(counts.GetValueOrDefault(id), count);
    }

    public void Add(Goods more)
    {
        foreach (var (id, count) in more.All)
            Add(id, count);
    }

    /// <summary>A player who owns as much as a record can hold gets no more.</summary>
    public static int Sum(int held, long more) => (int)Math.Min(held + more, int.MaxValue);

    private List<List<int>> Told(Func<CoreID, bool> isOne) =>
        [.. counts.Where(entry => isOne(entry.Key)).Select(entry => new List<int> { entry.Value, entry.Key.ID })];
}
