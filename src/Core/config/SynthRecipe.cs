namespace Quorvex;

/// <summary>
/// Plans how an account's items make those that are missing: what each step takes and makes, and the gold for all of it. A plan
/// is made once and dropped; one that has failed is worth nothing.
/// </summary>
public sealed class SynthRecipe(AutoGen.Account? account)
{
    /// <summary>The server makes no more of a kind at once.</summary>
    private const long MostThings = 10_000;

    /// <summary>An item that the plan touches.</summary>
    public sealed class Item(int assetID, int held, int index)
    {
        public int AssetID { get; } = assetID;
        public int Index { get; } = index;

        /// <summary>What the player had of it, and what the plan has left so far.</summary>
        public int PreHave { get; } = held;
        public int PostHave { get; internal set; } = held;

        /// <summary>Used up to make others.</summary>
        public int RecipeRequired { get; internal set; }

        /// <summary>Made of others.</summary>
        public int RecipeAdded { get; internal set; }

        public int RecipePostHave => PreHave - RecipeRequired;
    }

    /// <summary>Makes so many of one item from another; both are places in <see cref="Items"/>.</summary>
    public readonly record struct Operation(int SrcIndex, int DstIndex, int NumTarget);

    private readonly List<Item> m_Items = new(8);
    private readonly List<int> path = [];
    private List<Operation> m_OpList = new(16);
    private long m_RecipeCost;

    public IReadOnlyList<Item> Items => m_Items;
    public IReadOnlyList<Operation> Operations => m_OpList;
    public int Cost => (int)Math.Min(m_RecipeCost, int.MaxValue);

    /// <summary>What is used up.</summary>
    public IEnumerable<Item> Recipe => m_Items.Where(item => item.RecipeRequired > 0);

    /// <summary>Plans what wakes the other side of a card; false when it cannot be made.</summary>
    public bool Assign(AutoGen.CardEntity entity)
    {
        if (AutoGen.Card.Resolve(entity.Template) is not { } card) return false;
        var isPossible = KSCardDataCenter.GetMaterials(card).TrueForAll(need => AddRequirement(need.Item, need.Count, addToRecipe: false));
        if (isPossible) Regularize();
        return isPossible;
    }

    /// <param name="assetID">The item of which the plan needs so many.</param>
    /// <param name="count">How many.</param>
    /// <param name="addToRecipe">They are used up to make others.</param>
    public bool AddRequirement(int assetID, long count, bool addToRecipe)
    {
        if (assetID == 0 || count > MostThings || path.Contains(assetID)) return false;
        var item = GetHeld(assetID, createIfNotExists: true)!;
        if (addToRecipe) item.RecipeRequired += (int)count;
        if (item.PostHave < count && !Make(item, count - item.PostHave)) return false;
        item.PostHave -= (int)count;
        return true;
    }

    public Item? GetHeld(int assetID, bool createIfNotExists)
    {
        var item = m_Items.Find(item => item.AssetID == assetID);
        if (item is null && createIfNotExists) m_Items.Add(item = new(assetID, HeldNow(assetID), m_Items.Count));
        return item;
    }

    /// <summary>The player still has what he had when this was planned.</summary>
    public bool Validate() => m_Items.TrueForAll(item => item.PreHave == HeldNow(item.AssetID));

    /// <summary>The items that a step leads through, from its source up.</summary>
    public void GetChain(Operation operation, List<Item> list)
    {
        for (var item = m_Items[operation.SrcIndex]; item is not null && !list.Contains(item);)
        {
            list.Add(item);
            var target = CoreID.FromCombined(AutoGen.Item.Resolve(item.AssetID)?.SynthesisTarget ?? "");
            item = target.Category == AutoGen.Item.Category ? GetHeld(target.ID, createIfNotExists: false) : null;
        }
    }

    public SynthEvent ToEvent() => new()
    {
        EntityIDs = m_Items.ConvertAll(item => KSItemDataCenter.GetHoldItem(item.AssetID, account)?.ID ?? CoreID.Empty),
        Operators = m_OpList.ConvertAll(step => new SynthEvent.SynthOperator
        {
            IndexOfSource = step.SrcIndex,
            IndexOfTarget = step.DstIndex,
            NumTarget = step.NumTarget,
        }),
    };

    private int HeldNow(int assetID) => KSItemDataCenter.GetHoldItem(assetID, account)?.Count ?? 0;

    private bool Make(Item item, long count)
    {
        if (KSItemDataCenter.GetConfig(item.AssetID) is not { } config)
        {
            Log.Error($"Item:{item.AssetID} could not found in database");
            return false;
        }
        if (config.SynthesizeFromObject is not { SynthesisCount: > 0 } source || item.RecipeAdded + count > MostThings) return false;
        path.Add(item.AssetID);
        var isPossible = AddRequirement(source.SerialNumber, count * source.SynthesisCount, addToRecipe: true);
        path.Remove(item.AssetID);
        if (!isPossible) return false;
        item.PostHave += (int)count;
        item.RecipeAdded += (int)count;
        m_RecipeCost += count * source.SynthesisCost;
        m_OpList.Add(new(GetHeld(source.SerialNumber, createIfNotExists: false)!.Index, item.Index, (int)count));
        return true;
    }

    /// <summary>One step for each source: an item makes only one other.</summary>
    private void Regularize() => m_OpList =
    [
        .. m_OpList.GroupBy(step => step.SrcIndex).Select(steps => steps.First() with { NumTarget = steps.Sum(step => step.NumTarget) }),
    ];
}
