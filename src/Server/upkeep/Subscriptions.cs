using AutoGen;

namespace Quorvex.Server;

/// <summary>Paid days, and the benefits that they bring.</summary>
public static class Subscriptions
{
    public static void Extend(Account account, int days, long now)
    {
        if (account.SubscriptionInitial == 0) account.SubscriptionInitial = (int)now;
        var isRunning = account.SubscriptionExpire > now;
        account.SubscriptionExpire = Goods.Sum(isRunning ? account.SubscriptionExpire : (int)now, (long)days * Days.Length);
        if (!isRunning) StartDay(account, now);
    }

    /// <summary>What is used up is there again.</summary>
    public static void StartDay(Account account, long now)
    {
        account.SubscriptionFreeChest = Times(ESubscriptionContent.FreeChest);
        account.SubscriptionChestSpeedUp = Times(ESubscriptionContent.ChestSpeedUp);
        account.SubscriptionBattleWin = Times(ESubscriptionContent.BattleWin);
        account.SubscriptionLogin = 0;
        account.SubscriptionRefresh = Days.Tomorrow(now);
    }

    /// <summary>Uses a benefit once and tells what it is worth; none where the player has it not, or not any more today.</summary>
    public static int? TryUse(Player player, ESubscriptionContent content)
    {
        if (KSSubscriptionDataCenter.GetContent(content, checkExpire: true, player.Account) is not { } benefit) return null;
        var account = player.Account;
        switch (content)
        {
            case ESubscriptionContent.FirstSubscription: account.SubscriptionFirst++; break;
            case ESubscriptionContent.FreeChest: account.SubscriptionFreeChest--; break;
            case ESubscriptionContent.ChestSpeedUp: account.SubscriptionChestSpeedUp--; break;
            case ESubscriptionContent.BattleWin: account.SubscriptionBattleWin--; break;
            case ESubscriptionContent.Login: account.SubscriptionLogin++; break;
        }
        return Number(benefit.Value2);
    }

    /// <summary>How often a crown counts.</summary>
    public static int CrownsEach(Account account) =>
        KSSubscriptionDataCenter.GetContent(ESubscriptionContent.CrownMultiple, checkExpire: true, account) is { } more
            ? Number(more.Value1) : 1;

    private static int Times(ESubscriptionContent content) =>
        KSSubscriptionDataCenter.GetContent(content, checkExpire: false) is { } benefit ? Number(benefit.Value1) : 0;

    private static int Number(string text) => RecordTexts.TryNumber(text, out var number) ? number : 0;
}
