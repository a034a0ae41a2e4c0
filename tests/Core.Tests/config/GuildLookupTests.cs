/*
 * Checks the guild rules that hang on the calendar: on which day a rarity may be asked for, when a
 * guild chest runs next and whether one is running now. The clock stands at chosen seconds around
 * midnight, where the answer changes. The last test needs no clock and reads the guild's record of
 * crowns and rewards.
 */
namespace Core.Tests;

[Collection(ClientStore.Name)]
public sealed class GuildLookupTests : IDisposable
{
    /// <summary>
    /// Chest 1 starts on day 5, a Friday, and lasts 172800 seconds, which are two days. Chest 2 has
    /// no day of its own and is only referred to.
    /// </summary>
    private readonly ClientStore store = new(
        ("GameConfig", 7, [("GuildDonateRequestLimit", "-1,-1,0")]),
        ("GuildChest", 1, [("Type", 0), ("Day", "5"), ("Duration", 172800), ("ReferenceID", new[] { new CoreID("GuildChest", 2) })]),
        ("GuildChest", 2, [("Type", 1), ("Max", 10)]));

    public void Dispose() => store.Dispose();

    /// <summary>
    /// Rarities count from 1, so rarity 3 takes the third entry, 0, which is Sunday: closed one
    /// second before midnight and open at midnight. An entry of -1 names no day and allows the
    /// Saturday for rarity 1. Rarities 0 and 4 have no entry and get nothing.
    /// </summary>
    [Theory]
    [InlineData(3, "2027-01-02 23:59:59", false)] // a Saturday
    [InlineData(3, "2027-01-03 00:00:00", true)]
    [InlineData(1, "2027-01-02 12:00:00", true)]
    [InlineData(4, "2027-01-03 12:00:00", false)]
    [InlineData(0, "2027-01-03 12:00:00", false)]
    public void Each_rarity_has_its_day(int rarity, string now, bool expected)
    {
        Lookups.GameConfigID = 7;
        CoreObjectProxyManager.Instance.getDefaultCoreObject<AutoGen.GameConfig>()!.GuildDonateRequestLimit = "-1,-1,0";
        ClientStore.SetTime(now);
        Assert.Equal(expected, KSGuildCenter.CanDonateRequest((KSGuildCenter.ERarity)rarity));
    }

    /// <summary>
    /// The start is a midnight still to come, so on Friday the 8th at 10:00 the next run is that of
    /// the 15th. With several days the nearest one counts, and a duration of 0 gives one whole day.
    /// Without a day the results are the lowest and highest dates there are.
    /// </summary>
    [Theory]
    [InlineData("5", 172800, "2027-01-06 10:00:00", "2027-01-08 00:00:00", "2027-01-10 00:00:00")]
    [InlineData("5", 172800, "2027-01-08 10:00:00", "2027-01-15 00:00:00", "2027-01-17 00:00:00")]
    [InlineData("1,4", 0, "2027-01-05 10:00:00", "2027-01-07 00:00:00", "2027-01-08 00:00:00")]
    [InlineData("", 0, "2027-01-05 10:00:00", "0001-01-01 00:00:00", "9999-12-31 23:59:59")]
    public void The_next_run_begins_at_a_midnight_to_come(string day, int duration, string now, string start, string end)
    {
        ClientStore.SetTime(now);
        KSGuildChestDataCenter.GetNextStartNEndDate(new() { Day = day, Duration = duration }, out var startDate, out var endDate);
        Assert.Equal((start, end), ($"{startDate:yyyy-MM-dd HH:mm:ss}", $"{endDate:yyyy-MM-dd HH:mm:ss}"));
    }

    /// <summary>
    /// The start belongs to the run and the end does not: it is open from Friday 00:00:00 and
    /// closed again at Sunday 00:00:00. The next chest is chest 1 before, during and after the run.
    /// </summary>
    [Theory]
    [InlineData("2027-01-07 23:59:59", null)]
    [InlineData("2027-01-08 00:00:00", "2027-01-10")]
    [InlineData("2027-01-09 23:59:59", "2027-01-10")]
    [InlineData("2027-01-10 00:00:00", null)]
    public void A_run_is_open_until_its_end(string now, string? end)
    {
        ClientStore.SetTime(now);
        Assert.Equal(end, KSGuildChestDataCenter.GetCurrentRun()?.End.ToString("yyyy-MM-dd", null));
        Assert.Equal(1, KSGuildChestDataCenter.GetNextGuildChest()?.SerialNumber);
    }

    /// <summary>
    /// The record maps a member's number to a pair. The first value is the crowns, here 12, and the
    /// second is 1 once there is a reward and 0 before. An empty text gives null, not an empty map.
    /// </summary>
    [Fact]
    public void Crowns_and_rewards_stand_in_the_guilds_record()
    {
        Assert.Equal(12, KSGuildChestDataCenter.GetJoinedInfo("""{"-7":[12,0]}""")![-7]);
        Assert.Null(KSGuildChestDataCenter.GetJoinedInfo(""));
        Assert.False(KSGuildChestDataCenter.HasReward(new() { ChestRecord = """{"-7":[12,0]}""" }, -7));
        Assert.True(KSGuildChestDataCenter.HasReward(new() { ChestRecord = """{"-7":[12,1]}""" }, -7));
    }
}
