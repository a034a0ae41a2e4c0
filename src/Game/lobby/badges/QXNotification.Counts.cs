namespace Quorvex.Game;

/// <summary>What each badge counts. The rules read records and no screens, so a badge is right before its page was ever open.</summary>
public sealed partial class QXNotification
{
    /// <summary>What stands in the records. Where there is nothing to count yet, null leaves the last count.</summary>
    private static readonly (ENotifyID Kind, Func<AutoGen.Account, int?> Count)[] Recorded =
    [
        (ENotifyID.Achievement, static account => RewardsOf(account, AutoGen.EAchievementType.Once)),
        (ENotifyID.Daily, static account => RewardsOf(account, AutoGen.EAchievementType.Daily)),
        (ENotifyID.LeveUpCard, CardsToImprove),
        (ENotifyID.Material, CardsToMake),
        (ENotifyID.Newbie, static account => RewardsOf(account, AutoGen.EAchievementType.Newbie)),
    ];

    /// <summary>The player has the copies and the gold for the next level.</summary>
    private static int? CardsToImprove(AutoGen.Account account) => account.CardBackpack?.Count(id =>
        AutoGen.CardEntity.Resolve(id.ID) is { } held && AutoGen.Card.Resolve(held.Template)?.LookupNextNum(held.Lv) is { } next &&
        held.Count >= next.Number && account.Gold >= next.Gold);

    /// <summary>The player has the shards and the gold for a card that he can still use.</summary>
    private static int? CardsToMake(AutoGen.Account account) => account.ItemBackpack?.Count(id =>
        AutoGen.ItemEntity.Resolve(id.ID) is { } held && AutoGen.Item.Resolve(held.Template) is { SynthesisCount: > 0 } item &&
        held.Count >= item.SynthesisCount && account.Gold >= item.SynthesisCost &&
        CoreID.FromCombined(item.SynthesisTarget) is { Category: AutoGen.Card.Category } card && CanUse(account, card));

    /// <summary>Nobody has a limited card twice, and at the highest level another copy brings nothing.</summary>
    private static bool CanUse(AutoGen.Account account, CoreID card) =>
        KSCardDataCenter.GetHoldCard(card.ID, account) is not { } own ||
        (!KSLimitDataCenter.IsLimit(card) && AutoGen.Card.Resolve(card.ID)?.LookupNextNum(own.Lv) is not null);

    /// <summary>Only the server knows.</summary>
    private IEnumerator CountMail()
    {
        var answer = QXClient.MailCount();
        yield return answer;
        if (answer.isError)
            Refresh(ENotifyID.Mail);
        else
            Save(ENotifyID.Mail, answer.data, notify: true);
    }

    /// <summary>Members of a guild can ask for cards again. That comes with time alone, and goes with the question.</summary>
    private void CheckDonateRequest()
    {
        var count = UIGuild.HasGuild && QXClient.Account?.GuildDonateRequestRefresh <= Lookups.UnixNow ? 1 : 0;
        if (Check(ENotifyID.DonateRequest) != count)
            Save(ENotifyID.DonateRequest, count, notify: true);
    }

    /// <summary>Tasks of a kind whose reward waits.</summary>
    private static int? RewardsOf(AutoGen.Account account, AutoGen.EAchievementType type) => account.Achievements?.Count(id =>
        AutoGen.AchievementEntity.Resolve(id.ID) is { HasReward: true } task && AutoGen.Achievement.Resolve(task.Template)?.Type == type);
}
