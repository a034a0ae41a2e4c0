using System.Text.Json;

namespace Quorvex;

public static partial class KSChestConfigDataCenter
{
    // The keys of a chest's extra contents.
    public const string EXTENDS_MUST = "Must";
    public const string EXTENDS_MULTIPLE = "Multiple";
    public const string EXTENDS_FORCED = "Forced";
    public const string EXTENDS_RACE = "Race";
    public const string EXTENDS_CHIP = "Chip";
    public const string EXTENDS_ZODIAC_ACTIVITY = "ZodiacActivity";
    public const string EXTENDS_ZODIAC_RANDOM = "ZodiacRandom";
    public const string EXTENDS_CONTENT_CID = "CID";
    public const string EXTENDS_CONTENT_N = "N";

    /// <summary>Chances of chests are counted in ten thousandths.</summary>
    public const int Certain = 10000;

    /// <summary>What a chest promises beside its gold and its random cards.</summary>
    public sealed class SChestExtends
    {
        /// <summary>Always in the chest.</summary>
        public SChestExtendsContent? MustContent { get; internal set; }

        /// <summary>There several times over.</summary>
        public SChestExtendsContent? MultipleContent { get; internal set; }

        /// <summary>A card that takes the place of a random one.</summary>
        public SChestExtendsContent? ForcedContent { get; internal set; }

        /// <summary>The number is the race that all cards belong to, by <see cref="KSGlobalEnum.CARD_RACE"/>.</summary>
        public SChestExtendsContent? RaceContent { get; internal set; }
        public SChestExtendsContent? ChipContent { get; internal set; }

        /// <summary>Pieces of the star sign that shines now; without an identity, of any.</summary>
        public SChestExtendsContent? ZodiacContent { get; internal set; }

        public bool IsMust => MustContent is not null;
        public bool IsMultiple => MultipleContent is not null;
        public bool IsForced => ForcedContent is not null;
        public bool IsRace => RaceContent is not null;
        public bool IsChip => ChipContent is not null;
        public bool IsZodiac => ZodiacContent is not null;
    }

    public sealed record SChestExtendsContent(CoreID ID, int Num);

    public static SChestExtends? GetChestExtends(int id)
    {
        var coreID = new CoreID(AutoGen.ChestConfig.Category, id);
        if (Find(coreID, "_GetChestExtends") is not { Extends.Length: > 0 } chest) return null;
        if (RecordTexts.Json(chest, chest.Extends) is not { ValueKind: JsonValueKind.Object } entries)
        {
            Log.ErrorOnce($"[KSChestConfigDataCenter::_GetChestExtends] failed to parse extends, id:{coreID}, extends:{chest.Extends}");
            return null;
        }
        var extends = new SChestExtends();
        foreach (var entry in entries.EnumerateObject())
            Add(extends, entry.Name, entry.Value);
        return extends;
    }

    /// <summary>The least and the greatest number of chips of a card; empty for a chest that promises none.</summary>
    public static List<int> GetChestChipNumRange(int id)
    {
        if (id <= 0 || GetChestExtends(id) is not { } extends) return [];
        var promised = extends.MustContent ?? extends.ChipContent ?? extends.ZodiacContent;
        if (promised is null || (extends.IsMust && !IsChip(promised.ID))) return [];
        var summary = GetChestConfig(id);
        return [Math.Max(promised.Num, summary.ChipNumMin), Math.Max(promised.Num, summary.ChipNumMax)];
    }

    /// <summary>Whether it is an item that cards are made of.</summary>
    public static bool IsChip(CoreID id) =>
        id.Category == AutoGen.Item.Category && AutoGen.Item.Resolve(id.ID) is { } item
        && CoreID.FromCombined(item.SynthesisTarget).Category == AutoGen.Card.Category;

    private static void Add(SChestExtends extends, string key, JsonElement value)
    {
        switch (key)
        {
            case EXTENDS_MUST: extends.MustContent = Content(value) ?? extends.MustContent; break;
            case EXTENDS_MULTIPLE: extends.MultipleContent = Content(value) ?? extends.MultipleContent; break;
            case EXTENDS_CHIP: extends.ChipContent = Content(value) ?? extends.ChipContent; break;
            case EXTENDS_FORCED when value.TryNumber(out var card):
                extends.ForcedContent = new(new(AutoGen.Card.Category, card), 0);
                break;
            case EXTENDS_RACE when value.TryNumber(out var race):
                extends.RaceContent = new(CoreID.Empty, race);
                break;
            case EXTENDS_ZODIAC_ACTIVITY when Number(value) is { } count:
                extends.ZodiacContent = new(KSZodiacActivityDataCenter.GetZodiac(), count);
                break;
            case EXTENDS_ZODIAC_RANDOM when Number(value) is { } count:
                extends.ZodiacContent = new(CoreID.Empty, count);
                break;
        }
    }

    private static SChestExtendsContent? Content(JsonElement value) =>
        Number(value) is { } count && value.Member(EXTENDS_CONTENT_CID) is { ValueKind: JsonValueKind.String } id
            ? new(CoreID.FromCombined(id.GetString()!), count)
            : null;

    private static int? Number(JsonElement value) =>
        value.Member(EXTENDS_CONTENT_N) is { } count && count.TryNumber(out var number) ? number : null;
}
