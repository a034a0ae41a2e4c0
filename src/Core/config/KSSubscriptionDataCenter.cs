/*
 * Decides whether a subscription benefit is offered and, on request, whether an account can use it
 * now. GetContent finds the record in a table keyed by content and checks its enable flag, then
 * the account's expiry time, and last the benefit's own condition in Applies.
 */
namespace Quorvex;

/// <summary>Answers what a subscription brings.</summary>
public static class KSSubscriptionDataCenter
{
    /// <summary>
    /// Counted from the account's SubscriptionInitial; the moment exactly three days later already
    /// qualifies.
    /// </summary>
    private static readonly TimeSpan UntilFirstGift = TimeSpan.FromDays(3);

    private static readonly SheetTable<Dictionary<AutoGen.ESubscriptionContent, AutoGen.Subscription>> content2Data = new(() =>
    {
        var contents = new Dictionary<AutoGen.ESubscriptionContent, AutoGen.Subscription>();
        // Where two records share a content, the later one replaces the earlier.
        foreach (var record in CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.Subscription>())
            contents[record.Content] = record;
        return contents;
    });

    public static void Reset() => content2Data.Reset();

    /// <summary>The content, if it is offered; with <paramref name="checkExpire"/> only while the player can use it.</summary>
    public static AutoGen.Subscription? GetContent(AutoGen.ESubscriptionContent content, bool checkExpire) =>
        GetContent(content, checkExpire, Lookups.Account);

    public static AutoGen.Subscription? GetContent(AutoGen.ESubscriptionContent content, bool checkExpire, AutoGen.Account? account)
    {
        if (!content2Data.Value.TryGetValue(content, out var record) || !record.Enable) return null;
        // Returns before the account is looked at, so a null account matters only when expiry is
        // checked.
        if (!checkExpire) return record;
        return account is not null && Lookups.UtcNow < KSChestConfigDataCenter.ConvertTimestamp(account.SubscriptionExpire)
            && Applies(content, account) ? record : null;
    }

    private static bool Applies(AutoGen.ESubscriptionContent content, AutoGen.Account account)
    {
        // Some counters must be above zero and others still below one, so a new case needs the
        // right direction.
        switch (content)
        {
            case AutoGen.ESubscriptionContent.FirstSubscription:
                return account.SubscriptionFirst < 1
                    && KSChestConfigDataCenter.ConvertTimestamp(account.SubscriptionInitial) + UntilFirstGift <= Lookups.UtcNow;
            case AutoGen.ESubscriptionContent.FreeChest: return account.SubscriptionFreeChest > 0;
            case AutoGen.ESubscriptionContent.ChestSpeedUp: return account.SubscriptionChestSpeedUp > 0;
            // This one comes from a stored preference, not from the account; a value of 0 lets it
            // apply.
            case AutoGen.ESubscriptionContent.GuideSubscription: return Lookups.Pref(KSGlobalDefine.PLAYERPREFS_GUIDE_SUBSCRIPTION) < 1;
            case AutoGen.ESubscriptionContent.BattleWin: return account.SubscriptionBattleWin > 0;
            case AutoGen.ESubscriptionContent.Login: return account.SubscriptionLogin < 1;
            case AutoGen.ESubscriptionContent.Emotion or AutoGen.ESubscriptionContent.CrownMultiple: return true;
            // A content without a case is logged and refused here, though GetContent still returns
            // it when expiry is not checked.
            default:
                Log.ErrorOnce("[KSSubscriptionDataCenter::_GetContent] failed to get content, "
                    + $"acc:{account.SerialNumber}, content:{(int)content}");
                return false;
        }
    }
}
