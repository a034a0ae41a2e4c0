using System.Globalization;
using AutoGen;

namespace Quorvex.Game;

/// <summary>
/// Reckons, when the player leaves the window, what will be ready before he is back, and has him reminded of each. What the
/// reminders say stands in the Notification records.
/// </summary>
public static class KSNotification
{
    /// <summary>So much before its end a guild chest calls those who have not fought for it yet.</summary>
    private const int GuildChestNotice = 3 * 3600;

    /// <summary>An offer that is further away is not known yet.</summary>
    private const int MostDays = 20;

    private const int BannerEnd = 2;

    extension(QXModuleManager program)
    {
        /// <summary>The player is reminded of things while he is away; on from the first log-in.</summary>
        public bool enableNotification
        {
            get => program.Node.Get<QXNotificationService>() is { Enabled: true };
            set => program.Node.Get<QXNotificationService>()?.Enabled = value;
        }
    }

    /// <summary>Takes back all reminders, also those of an earlier run.</summary>
    public static void Clear()
    {
        if (Prefs.Get(KSGlobalDefine.PLAYERPREFS_NOTIFICATION_CACHE_IDS) is not { Length: > 0 } ids)
            return;
        foreach (var id in ids.Split(','))
            if (RecordTexts.TryNumber(id, out var number))
                Services.Reminders?.Cancel(number);
        Prefs.Delete(KSGlobalDefine.PLAYERPREFS_NOTIFICATION_CACHE_IDS);
    }

    /// <summary>Replaces all reminders by those for the account as it stands now.</summary>
    public static void Register()
    {
        Clear();
        if (QXClient.Account is not { } account)
            return;
        FreeChest(account);
        CrownChest(account);
        SlotChest(account);
        Shop(account);
        Banners(account);
        if (account.BelongGuild is [{ ID: not 0 } id, ..] && Guild.Resolve(id.ID) is { } guild)
        {
            GuildChest(guild);
            Send(ENotificationType.GuildDonateRequest, Date(account.GuildDonateRequestRefresh));
        }
        DropActivity();
        Fixed();
    }

    private static void FreeChest(Account account)
    {
        var (start, each) = (account.ChestDailyFreeStartDate, KSChestConfigDataCenter.GetUnlockSecs(KSGameConfigDataCenter.GConfig.ChestDailyFreeType));
        Send(ENotificationType.FreeChest1, Date(start + each));
        Send(ENotificationType.FreeChest2, Date(start + each * KSGameConfigDataCenter.GConfig.ChestDailyFreeCountMax));
    }

    private static void CrownChest(Account account)
    {
        if (account.ChestDailyCrownCount == KSChestConfigDataCenter.CrownChestTaken)
            Send(ENotificationType.CrownChest, Date(account.ChestDailyCrownRefreshDate));
    }

    /// <summary>For short ones nobody needs to be called.</summary>
    private static void SlotChest(Account account)
    {
        foreach (var id in account.ChestList ?? [])
            if (ChestEntity.Resolve(id.ID) is { UnlockDate: > 0 } chest && ChestConfig.Resolve(chest.Template) is { } kind &&
                kind.UnlockSecs > KSGameConfigDataCenter.GConfig.ChestNotificationLimit)
                Send(ENotificationType.UnlockChest, Date(chest.UnlockDate));
    }

    private static void Shop(Account account)
    {
        Offer(ENotificationType.EpicChest, account.ShopChestOfferRefreshDate, account.ShopEpicChestAvailableDays);
        if (KSShopConfigDataCenter.CheckLegendaryShop())
            Offer(ENotificationType.LegendaryChest, account.ShopChestOfferRefreshDate, account.ShopLegendaryChestAvailableDays);
        if (KSShopConfigDataCenter.CheckArenaPackShop())
            Offer(ENotificationType.ArenaPack, account.ShopArenaPackRefreshDate, account.ShopArenaPackAvailableDays);

        static void Offer(ENotificationType type, int refresh, int days)
        {
            if (days is >= 1 and <= MostDays)
                Send(type, Date(refresh).AddDays(days - 1));
        }
    }

    /// <summary>Offers that will end soon.</summary>
    private static void Banners(Account account)
    {
        if (RecordTexts.Json(account, account.ShopTimesInfo) is not { } times)
            return;
        foreach (var shop in CoreObjectProxyManager.Instance.getStaticCoreObjects<ShopConfig>())
            if (shop is { Type: >= EShopType.Banner1 and <= EShopType.Banner20, ShopItemID: [var first, ..] } && ShopItem.Resolve(first.ID) is { } item &&
                times.Member(item.TimesIndex.ToString(CultureInfo.InvariantCulture)) is { } time)
                Send(ENotificationType.Banner1 + (shop.Type - EShopType.Banner1),
                    Date(time.NumberAt(BannerEnd) - KSGameConfigDataCenter.GConfig.ShopBannerNotification));
    }

    private static void GuildChest(Guild guild)
    {
        Send(ENotificationType.GuildChestStart, KSGuildChestDataCenter.GetNextActivityStartDate());
        if (guild.ChestDueDate > 0)
            Send(ENotificationType.GuildChestEnd, Date(guild.ChestDueDate - GuildChestNotice));
    }

    private static void DropActivity()
    {
        if (KSDropDataCenter.GetNextActivityDropInfo() is { } next)
            Send(ENotificationType.DropActivity, next.StartDate);
    }

    private static void Fixed()
    {
        foreach (var row in CoreObjectProxyManager.Instance.getStaticCoreObjects<Notification>())
            if (row.Type == ENotificationType.Fixed && Period.Read(row, row.Date, row.Date) is { } day)
                Send(row, row.Yearly ? day.Next(Lookups.UtcNow, years: 1).Start : day.Start);
    }

    private static DateTime Date(long seconds) => DateTime.UnixEpoch.AddSeconds(seconds);

    private static void Send(ENotificationType type, DateTime date)
    {
        foreach (var row in CoreObjectProxyManager.Instance.getStaticCoreObjects<Notification>())
            if (row.Type == type)
            {
                Send(row, date);
                return;
            }
    }

    private static void Send(Notification row, DateTime date)
    {
        if (date <= Lookups.UtcNow || row is not { TitleID: [var title, ..], DescriptionID: [var text, ..] } || Services.Reminders is not { } service)
            return;
        SetCacheID(service.Schedule(date - Lookups.UtcNow, QXLocalization.Get(title.ID), QXLocalization.Get(text.ID)));
    }

    /// <summary>It reaches the disk with the next save: a disk that is slow would be felt at every change of windows.</summary>
    private static void SetCacheID(int id)
    {
        var ids = Prefs.Get(KSGlobalDefine.PLAYERPREFS_NOTIFICATION_CACHE_IDS);
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_NOTIFICATION_CACHE_IDS, ids.Length == 0 ? $"{id}" : $"{ids},{id}");
    }
}
