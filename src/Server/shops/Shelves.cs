using System.Text.Json;
using AutoGen;

namespace Quorvex.Server;

/// <summary>
/// What the server lays out for a player. The account keeps it: cards and materials with the copies bought, limited offers by
/// their <see cref="ShopItem.TimesIndex"/> as [bought, start, end], chests on offer and packs of arenas with whether they are sold.
/// </summary>
public sealed class Shelves(World world, Player player, long now)
{
    private const int GoodsADay = 6;
    private const string MinMax = "MinMax";

    private Account Account => player.Account;
    private int Arena => KSArenaConfigDataCenter.GetArena(Account.Trophy);

    public List<QXShop> Stalls(EShopType type) =>
        [.. OpenRows(type).Select(Stall).Where(stall => stall.Items.Count > 0)];

    /// <summary>The copies bought today of each card or material on sale.</summary>
    public Dictionary<int, int> Bought(EShopType type) => Read<int>(type == EShopType.Card ? Account.ShopCards : Account.ShopMaterials);

    public void Sold(EShopType type, int id, int count)
    {
        switch (type)
        {
            case EShopType.Card: Account.ShopCards = With(Bought(type), id, bought => bought + count); break;
            case EShopType.Material: Account.ShopMaterials = With(Bought(type), id, bought => bought + count); break;
            case EShopType.ArenaPack: Account.ShopArenas = With(Read<bool>(Account.ShopArenas), ArenaOf(id), _ => true); break;
            case EShopType.ChestOffer: Account.ShopChestOffer = With(Read<bool>(Account.ShopChestOffer), id, _ => true); break;
            default:
                if (OpenRows(type).FirstOrDefault() is not { } row || ShopItem.Resolve(id) is not { Times: > 0 } item) break;
                var (bought, start, end) = Offer(row, item);
                Account.ShopTimesInfo = With(Read<long[]>(Account.ShopTimesInfo), item.TimesIndex, _ => [bought + count, start, end]);
                break;
        }
    }

    public void StartDay()
    {
        var luck = new Rewards(world, player).NewLuck();
        var account = Account;
        account.ShopCards = Draw(luck, KSArenaConfigDataCenter.GetAllCardsFull()
            .Where(entry => entry.Arena.Arena <= Arena).Select(entry => entry.Card)
            .Where(card => KSArenaConfigDataCenter.IsPublished(card) && !KSLimitDataCenter.IsLimit(card)).Select(card => card.ID));
        account.ShopMaterials = Draw(luck, KSArenaConfigDataCenter.Arenas.Where(row => row.Arena <= Arena)
            .SelectMany(row => new[] { row.Small, row.Medium, row.Large }).SelectMany(items => items ?? []).Select(item => item.ID));
        account.ShopCardsRefreshDate = account.ShopMaterialsRefreshDate = Days.Tomorrow(now);
        account.ShopTimesInfo = JsonSerializer.Serialize(
            (from row in OpenRows(EShopType.All)
             where QXShopItem.Create(row.Type) is QXShopItemGrid
             from item in Articles(row)
             select (item.TimesIndex, Offer: Offer(row, item))).ToDictionary(
                entry => entry.TimesIndex, entry => new[] { entry.Offer.Bought, entry.Offer.Start, entry.Offer.End }));
        if (IsOver(account.ShopChestOfferRefreshDate, DaysOfChestOffer)) OfferNextChest(luck);
        if (IsOver(account.ShopArenaPackRefreshDate, account.ShopArenaPackAvailableDays))
            account.ShopArenas = JsonSerializer.Serialize(Read<bool>(account.ShopArenas).ToDictionary(pack => pack.Key, _ => true));
        OpenArenaPacks();
    }

    /// <summary>A pack for each arena that the player has reached for the first time.</summary>
    public void OpenArenaPacks()
    {
        var packs = Read<bool>(Account.ShopArenas);
        var highest = KSArenaConfigDataCenter.GetArena(Account.HighestTrophy);
        var isNew = false;
        foreach (var row in OpenRows(EShopType.ArenaPack))
            foreach (var item in Articles(row))
                isNew |= ArenaOf(item.SerialNumber) <= highest && packs.TryAdd(ArenaOf(item.SerialNumber), false);
        if (!isNew) return;
        Account.ShopArenas = JsonSerializer.Serialize(packs);
        Account.ShopArenaPackRefreshDate = Days.Today(now);
        Account.ShopArenaPackAvailableDays = DrawDays(new Rewards(world, player).NewLuck(), nameof(Account.ShopArenaPackAvailableDays));
    }

    /// <summary>One kind of chest after the other, each for a few days.</summary>
    private void OfferNextChest(Luck luck)
    {
        var rows = OpenRows(EShopType.ChestOffer).ToList();
        var next = (rows.FindIndex(IsOffered) + 1) % Math.Max(1, rows.Count);
        foreach (var row in CoreObjectProxyManager.Instance.getStaticCoreObjects<ShopConfig>().Where(row => row.Days.Length > 0))
            Account.setAttribute(row.Days, rows.ElementAtOrDefault(next) == row ? DrawDays(luck, row.Days) : 0);
        Account.ShopChestOffer = "{}";
        Account.ShopChestOfferRefreshDate = Days.Today(now);
    }

    private QXShop Stall(ShopConfig row)
    {
        var stall = new QXShop { ID = row.SerialNumber, Type = row.Type, Refresh = Days.Tomorrow(now) };
        switch (row.Type)
        {
            case EShopType.Card:
                stall.Items.AddRange(Bought(row.Type).Select(entry => new QXShopItemCard { ID = entry.Key, Num = entry.Value }));
                break;
            case EShopType.Material:
                stall.Items.AddRange(Bought(row.Type).Select(entry => new QXShopItemMaterial { ID = entry.Key, Num = entry.Value }));
                break;
            case EShopType.ArenaPack:
                // The best one first: that is the one on show.
                var open = Read<bool>(Account.ShopArenas).Where(pack => !pack.Value).Select(pack => pack.Key).ToHashSet();
                stall.Items.AddRange(Articles(row).Select(item => item.SerialNumber).Where(id => open.Contains(ArenaOf(id)))
                    .OrderByDescending(ArenaOf).Select(id => new QXShopItemArenaPack { ID = id }));
                stall.Refresh = EndOfOffer(Account.ShopArenaPackRefreshDate, Account.ShopArenaPackAvailableDays);
                break;
            case EShopType.ChestOffer:
                if (!IsOffered(row)) break;
                var sold = Read<bool>(Account.ShopChestOffer);
                stall.Items.AddRange(Articles(row).Select(item =>
                    new QXShopItemChestOffer { ID = item.SerialNumber, Flag = sold.ContainsKey(item.SerialNumber) }));
                stall.Refresh = EndOfOffer(Account.ShopChestOfferRefreshDate, DaysOfChestOffer);
                break;
            default:
                foreach (var item in Articles(row))
                {
                    var (bought, _, end) = Offer(row, item);
                    if (end <= now) continue;
                    stall.Items.Add(new QXShopItemGrid { ID = item.SerialNumber, Num = (int)Math.Max(0, item.Times - bought) });
                    stall.Refresh = end;
                }
                break;
        }
        return stall;
    }

    /// <summary>The stalls that are open to the player, without those whose goods the client reads from the sheet.</summary>
    private IEnumerable<ShopConfig> OpenRows(EShopType type) =>
        from row in CoreObjectProxyManager.Instance.getStaticCoreObjects<ShopConfig>()
        where type is EShopType.All || type == row.Type
        where QXShopItem.Create(row.Type) is not null && row.Arena <= Arena
        let today = DateTimeOffset.FromUnixTimeSeconds(now).UtcDateTime
        where !(RecordTexts.Date(row, row.StartDate) > today) && !(RecordTexts.Date(row, row.EndDate) <= today)
        select row;

    /// <summary>What has nothing in it now, as shards between two star signs, is not on sale, nor are shards whose card is made.</summary>
    private IEnumerable<ShopItem> Articles(ShopConfig row) =>
        from id in row.ShopItemID ?? []
        let item = ShopItem.Resolve(id.ID)
        where item is not null && KSShopConfigDataCenter.GetShopItem(id.ID, Account).GetValueOrDefault(KSShopConfigDataCenter.PACKS) is { Count: > 0 } packs
            && !IsUsedUp(packs.GetValueOrDefault(KSShopConfigDataCenter.PACKS_MATERIAL))
        select item;

    /// <summary>Nobody makes a limited card twice.</summary>
    private bool IsUsedUp(int material) =>
        Item.Resolve(material) is { } item && CoreID.FromCombined(item.SynthesisTarget) is var card && KSLimitDataCenter.IsLimit(card)
        && player.Cards.Any(held => held.Template == card.ID);

    /// <summary>How an offer stands. Some time after its end it comes again, with all that can be bought. What a star sign brings ends with it.</summary>
    private (long Bought, long Start, long End) Offer(ShopConfig row, ShopItem item)
    {
        long? signEnd = row.Type == EShopType.Zodiac ? new DateTimeOffset(KSZodiacActivityDataCenter.GetZodiacData().EndDate, TimeSpan.Zero).ToUnixTimeSeconds() : null;
        var known = Read<long[]>(Account.ShopTimesInfo).GetValueOrDefault(item.TimesIndex);
        if (known is [var bought, var start, var end] && start <= now && now < end + row.BannerContinue && end == (signEnd ?? end)) return (bought, start, end);
        return (0, Days.Today(now), signEnd ?? Days.Today(now) + Math.Max(Days.Length, row.BannerPeriod));
    }

    private int DaysOfChestOffer =>
        OpenRows(EShopType.ChestOffer).FirstOrDefault(IsOffered) is { } row ? Account.getAttribute(row.Days).ToInt32() : 0;

    private bool IsOffered(ShopConfig row) => row.Days.Length > 0 && Account.getAttribute(row.Days).ToInt32() > 0;

    private bool IsOver(int start, int days) => now < start || now >= EndOfOffer(start, days);
    private static long EndOfOffer(int start, int days) => start + ((long)days * Days.Length);

    private static int DrawDays(Luck luck, string field)
    {
        var rules = KSGameConfigDataCenter.GConfig;
        var range = RecordTexts.Numbers(rules, rules.getAttribute(field + MinMax).ToString());
        return luck.Between(range[0], range[^1]);
    }

    /// <summary>A pack belongs to the arena that its chest is from.</summary>
    private static int ArenaOf(int id) => ShopItem.Resolve(id) is { } item
        ? RecordTexts.Json(item, item.Packs)?.Member(KSShopConfigDataCenter.PACKS_CHEST)?.NumberAt(0) ?? 0 : 0;

    private static string Draw(Luck luck, IEnumerable<int> known)
    {
        var left = known.ToList();
        var drawn = new Dictionary<int, int>();
        while (drawn.Count < GoodsADay && left.Count > 0)
            drawn.Add(luck.Take(left), 0);
        return JsonSerializer.Serialize(drawn);
    }

    private static Dictionary<int, T> Read<T>(string text) => text.Length == 0 ? [] : JsonSerializer.Deserialize<Dictionary<int, T>>(text)!;

    private static string With<T>(Dictionary<int, T> entries, int key, Func<T?, T> change)
    {
        entries[key] = change(entries.GetValueOrDefault(key));
        return JsonSerializer.Serialize(entries);
    }
}
