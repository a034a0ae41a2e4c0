/*
 * Checks rewards that depend on the clock and on what the server sent at sign-in. A test sets the
 * time, loads records and signs in with player values, then asks one of the static data centers
 * for the result. The cases sit on the seconds where a period starts or ends, and the records
 * include incomplete ones that must be passed over.
 */
using static AutoGen.ESubscriptionContent;

namespace Core.Tests;

/// <summary>What comes with time: gifts, seasons, star signs, drops and the subscription.</summary>
[Collection(ClientStore.Name)]
public sealed class RewardLookupTests : IDisposable
{
    private readonly ClientStore store = new(("GameConfig", 7, []));

    public void Dispose() => store.Dispose();

    /// <summary>
    /// Pages hold up to seven days and the position counts from the page's start: with 8 received,
    /// 8 - 7 = 1, which is day 108 on the page from 107. After 6 received, a newbie's next gift is
    /// 107 on the following page, while the repeating calendar gives none at the end of a page.
    /// </summary>
    [Theory]
    [InlineData(true, 10, 8, 1, "107 108 109", 109)]
    [InlineData(true, 10, 9, 2, "107 108 109", null)]
    [InlineData(true, 10, 6, 6, "100 101 102 103 104 105 106", 107)]
    [InlineData(false, 30, 5, 5, "100 101 102 103 104 105 106", 106)]
    [InlineData(false, 30, 6, 6, "100 101 102 103 104 105 106", null)]
    [InlineData(false, 3, 0, 0, "100 101 102", 101)]
    public void Gifts_come_in_pages(bool newbie, int days, int received, int position, string page, int? next)
    {
        // Days 100 to 129 exist, more than some cases use, so a short page such as 107 to 109
        // comes from the configured count and not from missing records.
        ClientStore.Load([.. Enumerable.Range(100, 30).Select(day => ("LoginRewardItem", day, Array.Empty<(string, CoreValue)>()))]);
        // Both calendars get the same start and length, so a difference between the cases comes
        // from the newbie flag alone.
        var config = KSGameConfigDataCenter.GConfig;
        (config.LoginRewardNewbie, config.LoginRewardNewbieCount) = (100, days);
        (config.LoginRewardRepeat, config.LoginRewardRepeatCount) = (100, days);
        // The count is sent under a different name for each calendar; the other one stays unset.
        ClientStore.SignIn((newbie ? "LoginRewardCount_newbie" : "LoginRewardCount", received));
        var info = KSLoginRewardDataCenter.GetCurrentInfo(7, newbie)!.Value;
        Assert.Equal(page, string.Join(' ', info.CurrentCycle.Select(day => day?.SerialNumber)));
        Assert.Equal((position, next), (info.CurrentIndex, info.NextItem?.SerialNumber));
    }

    /// <summary>
    /// The end second itself still counts, with 0 left, and -1 means that no season is running.
    /// Eight years after season 2, the same calendar day finds it ending again.
    /// </summary>
    [Theory]
    [InlineData("2027-03-31 23:59:50", 10)]
    [InlineData("2027-04-01 00:00:00", 0)]
    [InlineData("2027-04-01 00:00:01", -1)]
    [InlineData("2027-05-31 23:59:50", 10)]
    [InlineData("2035-05-31 23:59:50", 10)] // all comes again
    [InlineData("2035-06-01 00:00:01", -1)]
    [InlineData("1970-01-01 00:00:00", -1)]
    public void A_season_counts_down(string now, int expected)
    {
        ClientStore.SetTime(now);
        // Records are not in order of date, so the search cannot stop at the first later season.
        // Season 3 has an unreadable start and must stay out: its end in 2028 would otherwise give
        // a count where -1 is expected.
        ClientStore.Load(
            ("Season", 1, [("StartDate", "2026-01-01 00:00:00"), ("EndDate", "2027-01-01 00:00:00")]),
            ("Season", 2, [("StartDate", "2027-05-01 00:00:00"), ("EndDate", "2027-06-01 00:00:00")]),
            ("Season", 3, [("StartDate", "someday"), ("EndDate", "2028-01-01 00:00:00")]),
            ("Season", 4, [("StartDate", "2027-01-01 00:00:00"), ("EndDate", "2027-04-01 00:00:00")]));
        Assert.Equal(expected, KSAccountDataCenter.GetCurrentSeasonRemainSecs());
    }

    [Theory]
    [InlineData("""{"5":[0,"CT",2]}""", "Win 3 quickly")]
    [InlineData("""{"5":[0,"CT",3]}""", "Win 3 ")]
    [InlineData("""{"6":[0,"CT",2]}""", "")]
    [InlineData("", "")]
    public void The_server_words_the_days_achievement(string random, string expected)
    {
        // The title takes Level1 as {1} and the server's word as {0}, hence "Win 3 quickly".
        ClientStore.Load(
            ("String", 8, [("en_us", "Win {1} {0}")]), ("String", 1500931006, [("en_us", "quickly")]),
            ("Achievement", 5, [("Keyword", "RandomDaily"), ("Level1", 3), ("NameID", new[] { new CoreID("String", 8) })]));
        // The entry is found by achievement ID, so one for 6 leaves achievement 5 without a title.
        // Code 3 has no string loaded, which leaves the word empty and the space before it in
        // place.
        ClientStore.SignIn(("AchievementRandom", random));
        Assert.Equal(expected, KSAccountDataCenter.GetAchievementTitle(AutoGen.Achievement.Resolve(5)));
    }

    /// <summary>
    /// The start second belongs to the activity and the end second does not; a sign of 0 means none
    /// is running.
    /// </summary>
    [Theory]
    [InlineData("2027-01-01 09:59:59", 0, false)]
    [InlineData("2027-01-01 10:00:00", 7, true)]
    [InlineData("2027-01-01 11:59:59", 7, true)]
    [InlineData("2027-01-01 12:00:00", 0, false)]
    public void Activities_run_from_their_start_until_their_end(string now, int sign, bool isRunning)
    {
        ClientStore.SetTime(now);
        (string, CoreValue)[] dates = [("StartDate", "2027-01-01 10:00:00"), ("EndDate", "2027-01-01 12:00:00")];
        // Zodiac activity 1 has no end and 2 has no item, so both are passed over. Activities 3
        // and 4 run at the same time, and the earlier record wins with item 7.
        ClientStore.Load(
            ("ZodiacActivity", 1, [("StartDate", "2027-01-01 10:00:00"), ("Item", new[] { new CoreID("Item", 6) })]),
            ("ZodiacActivity", 2, dates),
            ("ZodiacActivity", 3, [.. dates, ("Item", new[] { new CoreID("Item", 7) })]),
            ("ZodiacActivity", 4, [.. dates, ("Item", new[] { new CoreID("Item", 8) })]),
            ("ChestExtendsActivity", 9, [("Type", 1), ("StartDate", "2027-01-01 10:00:00")]),
            ("ChestExtendsActivity", 10, [("Type", 1), .. dates]));
        Assert.Equal(sign, KSZodiacActivityDataCenter.GetZodiac().ID);
        Assert.Equal((isRunning, false), (KSChestExtendsActivityDataCenter.InDate(1), KSChestExtendsActivityDataCenter.InDate(2)));
        // The error is expected in all four cases, so it does not depend on whether the time lies
        // within an activity. Record 10 of the same type still works beside the faulty one.
        Assert.Contains("[ChestExtendsActivity::_Reset] chest extends activity date can't empty, id:9", store.Errors);
    }

    [Fact]
    public void Drops_are_told_by_type_of_match()
    {
        ClientStore.SetTime("2027-01-01 10:00:00");
        (string, CoreValue)[] items = [("Type", 1u), ("Drop1", "Item:7"), ("Number1", "1")];
        // Only drop 1 is current: 2 has no dates, 3 has nothing to drop, and 4 and 5 are still to
        // come. Drop 1 also leaves its first slot empty, so the result must hold the second slot
        // alone.
        ClientStore.Load(
            ("Drop", 1, [("Type", 1u), ("EndDate", "2027-01-01 12:00:00"), ("Drop2", "Item:7 Card:12 Item:7"), ("Number2", "1,5")]),
            ("Drop", 2, items),
            ("Drop", 3, [("Type", 1u), ("EndDate", "2027-01-01 12:00:00")]),
            ("Drop", 4, [.. items, ("StartDate", "2027-01-03 00:00:00"), ("EndDate", "2027-01-04 00:00:00")]),
            ("Drop", 5, [.. items, ("StartDate", "2027-01-02 00:00:00"), ("EndDate", "2027-01-03 00:00:00")]));
        var drop = Assert.Single(Assert.Single(KSDropDataCenter.GetActivityDropInfo(AutoGen.EGameType.ProtectedNormalGame)).Drops);
        // The repeated Item:7 at the end is not listed again, which leaves two things for the two
        // numbers.
        Assert.Equal([new("Item", 7), new("Card", 12)], drop.Drops);
        Assert.Equal([1, 5], drop.Numbers);
        // Drop 5 starts a day before drop 4 although it is loaded after it, so the next one is
        // chosen by date and not by order.
        Assert.Equal("2027-01-02", $"{KSDropDataCenter.GetNextActivityDropInfo()!.StartDate:yyyy-MM-dd}");
        Assert.Empty(KSDropDataCenter.GetActivityDropInfo(AutoGen.EGameType.FixedCardLevelGame));
    }

    /// <summary>
    /// The subscription runs from January 1 until, but not including, February 1. FirstSubscription
    /// content appears only from January 4, three full days after the start.
    /// </summary>
    [Theory]
    [InlineData(Emotion, "2027-01-31 23:59:59", true)]
    [InlineData(Emotion, "2027-02-01 00:00:00", false)]
    [InlineData(FirstSubscription, "2027-01-03 23:59:59", false)]
    [InlineData(FirstSubscription, "2027-01-04 00:00:00", true)]
    [InlineData(GuideSubscription, "2027-01-15", false)]
    [InlineData(ChestSpeedUp, "2027-01-15", false)]
    [InlineData(FreeChest, "2027-01-15", true)]
    [InlineData(BattleWin, "2027-01-15", false)] // switched off
    public void A_subscription_brings_what_is_left_of_it(AutoGen.ESubscriptionContent content, string now, bool expected)
    {
        ClientStore.SetTime(now);
        // Every kind of content gets a record, numbered from one above its enum value, and only
        // BattleWin is disabled.
        ClientStore.Load([.. Enum.GetValues<AutoGen.ESubscriptionContent>().Select(each =>
            ("Subscription", 1 + (int)each, new (string, CoreValue)[] { ("Content", (uint)each), ("Enable", each != BattleWin) }))]);
        // BattleWin gets a count of 1 like FreeChest, so its absence can only come from the
        // disabled record.
        ClientStore.SignIn(("SubscriptionInitial", ClientStore.Unix("2027-01-01")), ("SubscriptionExpire", ClientStore.Unix("2027-02-01")),
            ("SubscriptionFreeChest", 1), ("SubscriptionBattleWin", 1));
        // Only the guide's preference is set, which is enough to withhold GuideSubscription within
        // the paid time.
        Lookups.Pref = key => key == "GuideSubscription" ? 1 : 0;
        Assert.Equal(expected, KSSubscriptionDataCenter.GetContent(content, checkExpire: true) is not null);
        // Without the expiry check, dates, counts and preferences no longer matter, but a disabled
        // record still gives null.
        Assert.Equal(content != BattleWin, KSSubscriptionDataCenter.GetContent(content, checkExpire: false) is not null);
    }
}
