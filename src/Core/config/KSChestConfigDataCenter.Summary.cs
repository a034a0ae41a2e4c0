/*
 * Boils a chest's row down to plain numbers and remembers the result by the chest's number.
 * GetChestConfig looks in Summaries first; otherwise Find fetches the row and Summarise reads its
 * texts one after another through TryCount. GetChestChipNumRange, in another part of the class,
 * builds its range on the chip numbers found here.
 */
namespace Quorvex;

public static partial class KSChestConfigDataCenter
{
    private static readonly SheetTable<Dictionary<int, SChestConfig>> Summaries = new(() => []);

    /// <summary>What a chest holds, in the few numbers that screens show. Chances are in percent.</summary>
    public record struct SChestConfig
    {
        public int ResourceMin { get; set; }

        /// <summary>0 where the chest always pays the same.</summary>
        public int ResourceMax { get; set; }
        public int Total { get; set; }
        public int Rare { get; set; }
        public int Epic { get; set; }
        public int Legendary { get; set; }
        public int Material { get; set; }
        public float NormalProb { get; set; }
        public float RareProb { get; set; }
        public float EpicProb { get; set; }
        public float LegendaryProb { get; set; }
        /// <summary>
        /// Stays 0 unless chips are certain, so 0 to 4 means that there may be none.
        /// </summary>
        public int ChipNumMin { get; set; }
        public int ChipNumMax { get; set; }
    }

    public static SChestConfig GetChestConfig(int id) => GetChestConfig(new CoreID(AutoGen.ChestConfig.Category, id));

    public static SChestConfig GetChestConfig(CoreID coreID)
    {
        if (Summaries.Value.TryGetValue(coreID.ID, out var known)) return known;
        if (Find(coreID, nameof(GetChestConfig)) is not { } chest) return default;
        // A summary cut short by an unreadable text is kept too, while a chest that was not found
        // is looked up again at each call.
        return Summaries.Value[coreID.ID] = Summarise(chest);
    }

    /// <summary>
    /// The operation only names the caller in the log; an empty identity is reported without a
    /// lookup.
    /// </summary>
    private static AutoGen.ChestConfig? Find(CoreID id, string operation)
    {
        var chest = id == CoreID.Empty ? null : AutoGen.ChestConfig.Resolve(id.ID);
        if (id == CoreID.Empty) Log.ErrorOnce($"[KSChestConfigDataCenter::{operation}] core id is empty");
        else if (chest is null) Log.ErrorOnce($"[KSChestConfigDataCenter::{operation}] chest config not found, id:{id}");
        return chest;
    }

    /// <summary>A text that cannot be read ends the summary where it stands.</summary>
    private static SChestConfig Summarise(AutoGen.ChestConfig chest)
    {
        var summary = new SChestConfig { Total = chest.Total, NormalProb = chest.Normal ? 100 : 0 };
        if (chest.Resource.Length > 0)
        {
            var amounts = RecordTexts.Numbers(chest, chest.Resource);
            summary.ResourceMin = amounts[0];
            // Amounts of 100 and 200 fill both fields; a single 100 leaves ResourceMax at 0.
            if (amounts.Count == 2) summary.ResourceMax = amounts[1];
        }

        // The order matters: if the epic text fails, the rare numbers stand, but legendary, chips
        // and material remain 0.
        if (!TryCount(chest, "rare", "rare", chest.Rare, out var rare)) return summary;
        (summary.Rare, summary.RareProb) = (rare?.First ?? 0, rare?.Chance ?? 0);
        if (!TryCount(chest, "epic", "epic", chest.Epic, out var epic)) return summary;
        (summary.Epic, summary.EpicProb) = (epic?.First ?? 0, epic?.Chance ?? 0);
        if (!TryCount(chest, "legendary", "legendary", chest.Legendary, out var legendary)) return summary;
        (summary.Legendary, summary.LegendaryProb) = (legendary?.First ?? 0, legendary?.Chance ?? 0);

        if (chest.ChipProb >= 1)
        {
            if (!TryCount(chest, "chip number", "chip", chest.ChipNum, out var chips)) return summary;
            // With chips from 2 to 4, a ChipProb of 10000 gives 2 to 4, and one of 5000 gives 0 to
            // 4.
            summary.ChipNumMin = chest.ChipProb == Certain ? chips?.First ?? 0 : 0;
            summary.ChipNumMax = chips?.Last ?? 0;
        }
        if (TryCount(chest, "material kin prob", "material", chest.MaterialKindProb, out var kinds)) summary.Material = kinds?.First ?? 0;
        return summary;
    }

    /// <summary>False after a mistake; an empty text is none, and gives no count.</summary>
    private static bool TryCount(AutoGen.ChestConfig chest, string what, string field, string text, out WeightedCount? count)
    {
        count = text.Length == 0 ? null : WeightedCount.Read(chest, text);
        // A null count with true means an empty text, which callers turn into 0; only a text that
        // is present but unreadable gives false.
        if (count is not null || text.Length == 0) return true;
        Log.ErrorOnce($"[KSChestConfigDataCenter::GetChestConfig] failed to parse {what}, id:{chest.ID}, {field}:{text}");
        return false;
    }
}
