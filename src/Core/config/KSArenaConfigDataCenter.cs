namespace Quorvex;

/// <summary>Answers what the ladder of trophies holds. Its rows are walked as the data sheet has them, lowest first.</summary>
public static class KSArenaConfigDataCenter
{
    /// <summary>A card and the arena that unlocks it.</summary>
    public readonly record struct SArenaCard(AutoGen.ArenaConfig Arena, CoreID Card);

    /// <summary>The numbers of the first arena and of its wheel; those of the others follow.</summary>
    public const int FirstArena = 510000000;
    public const int FirstWheel = 550100000;
    public const int WheelSlots = 10;

    private static readonly SheetTable<List<AutoGen.ArenaConfig>> _ArenaConfigs =
        new(() => [.. CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.ArenaConfig>()]);

    public static IReadOnlyList<AutoGen.ArenaConfig> Arenas => _ArenaConfigs.Value;

    public static void Reset() => _ArenaConfigs.Reset();

    /// <summary>The arena that this many trophies reach.</summary>
    public static AutoGen.ArenaConfig? Reached(int trophy)
    {
        AutoGen.ArenaConfig? reached = null;
        foreach (var row in _ArenaConfigs.Value)
        {
            if (trophy < row.Trophy) break;
            reached = row;
        }
        return reached;
    }

    /// <summary>The number of the arena that this many trophies reach.</summary>
    public static int GetArena(int trophy) => Reached(trophy)?.Arena ?? 0;
    public static string GetIcon(int trophy) => Reached(trophy)?.Icon ?? "";
    public static CoreID GetNameID(int arena) => Numbered(arena)?.NameID is [var name, ..] ? name : CoreID.Empty;

    /// <summary>The gold for a battle won with this many trophies; none once the day's rewarded wins are used up.</summary>
    public static int GetResource(int trophy) => GetResource(trophy, Lookups.Account);

    public static int GetResource(int trophy, AutoGen.Account? account)
    {
        var most = CoreObjectProxyManager.Instance.getDefaultCoreObject<AutoGen.GameConfig>()?.BattleRewardValidTimesMax;
        var isUsedUp = account?.BattleRewardValidTimes >= most
            && Lookups.UtcNow < KSChestConfigDataCenter.ConvertTimestamp(account.BattleRewardValidTimesRefresh);
        return isUsedUp ? 0 : Reached(trophy)?.Resource ?? 0;
    }

    /// <summary>The wheel of fortune that turns for this many trophies.</summary>
    public static AutoGen.FortuneWheel? GetWheel(int trophy) => AutoGen.FortuneWheel.Resolve(FirstWheel + GetArena(trophy));

    public static int GetResourceByArena(int arena) => Numbered(arena)?.Resource ?? 0;

    /// <summary>How many cards of each rarity a member may give to one request, the most common first.</summary>
    public static List<int>? GetDonate(int trophy) =>
        Numbered(GetArena(trophy)) is { } row ? RecordTexts.Numbers(row, row.Donate) : null;

    /// <summary>How many cards of each rarity a member may ask for.</summary>
    public static List<int>? GetDonateRequest(int trophy) =>
        Numbered(GetArena(trophy)) is { } row ? RecordTexts.Numbers(row, row.DonateRequest) : null;

    public static int GetDonateMax(int trophy) => Numbered(GetArena(trophy))?.DonateMax ?? 0;

    /// <summary>The trophies that a new season leaves; -1 where it leaves all.</summary>
    public static int GetResetTrophy(int trophy) => Numbered(GetArena(trophy))?.ResetTrophy ?? -1;

    /// <summary>The last arena that seasons leave alone; -1 while there are no seasons.</summary>
    public static int GetHighestArena()
    {
        foreach (var row in _ArenaConfigs.Value)
            if (row.ResetTrophy != -1) return row.Arena - 1;
        return -1;
    }

    public static List<CoreID> GetAllCards(bool includeNotPublished)
    {
        var cards = new List<CoreID>(64);
        foreach (var (_, card) in GetAllCardsFull())
            if (includeNotPublished || IsPublished(card)) cards.Add(card);
        return cards;
    }

    public static List<SArenaCard> GetAllCardsFull()
    {
        var cards = new List<SArenaCard>(64);
        foreach (var row in _ArenaConfigs.Value)
            for (var rarity = KSGlobalEnum.CARD_RARITY.COMMON; rarity <= KSGlobalEnum.CARD_RARITY.LENGENDARY; rarity++)
                foreach (var card in row.CardsOf(rarity) ?? [])
                    cards.Add(new(row, card));
        return cards;
    }

    /// <summary>The arena that unlocks a card.</summary>
    public static AutoGen.ArenaConfig? ResolveArenaWithCard(AutoGen.Card? card)
    {
        if (card is null) return null;
        foreach (var row in _ArenaConfigs.Value)
            if (row.CardsOf((KSGlobalEnum.CARD_RARITY)card.Rarity).AsSpan().Contains(card.ID)) return row;
        return null;
    }

    /// <summary>The cards of a rarity that the arena itself unlocks.</summary>
    public static CoreID[]? CardsOf(this AutoGen.ArenaConfig arena, KSGlobalEnum.CARD_RARITY rarity) => rarity switch
    {
        KSGlobalEnum.CARD_RARITY.COMMON => arena.Normal,
        KSGlobalEnum.CARD_RARITY.RARE => arena.Rare,
        KSGlobalEnum.CARD_RARITY.EPIC => arena.Epic,
        KSGlobalEnum.CARD_RARITY.LENGENDARY => arena.Legendary,
        _ => null,
    };

    /// <summary>Whether the day has come on which the card appears.</summary>
    public static bool IsPublished(CoreID id) =>
        AutoGen.Card.Resolve(id.ID) is { } card && !(RecordTexts.Date(card, card.OpenDate) > Lookups.UtcNow);

    private static AutoGen.ArenaConfig? Numbered(int arena)
    {
        foreach (var row in _ArenaConfigs.Value)
            if (row.Arena == arena) return row;
        return null;
    }
}
