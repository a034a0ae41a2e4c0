using AutoGen;
using Quorvex;
using Quorvex.Game;

namespace Game.Tests;

/// <summary>What is kept of a player's deeds on his own machine.</summary>
public sealed class RecordedDeedsTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("quorvex").FullName;
    private readonly Engine engine;
    private readonly Node lobby = new("Lobby");

    public RecordedDeedsTests()
    {
        engine = Engine.Headless(new() { Platform = new() { Data = folder } });
        CoreObjectProxyManager.Instance.loadBinary(File.ReadAllBytes(Path.Combine(ContentFolder.Path, ContentFolder.DataSheet)));
        Lookups.Account = Account.Resolve(1);
        (Services.Achievements, Services.Analytics) = (new AchievementFile(), new EventFile());
        lobby.SetParent(null);
    }

    public void Dispose()
    {
        (Services.Achievements, Services.Analytics, Lookups.Account) = (null, null, null);
        engine.Dispose();
        CoreObjectProxyManager.Instance.unload();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>The first goal has an identity for each of its levels, here but the second.</summary>
    [Theory]
    [InlineData(1, false, "")]
    [InlineData(1, true, "a")]
    [InlineData(3, false, "a")]
    [InlineData(3, true, "a c")]
    [InlineData(5, true, "a c d")]
    public void Each_level_that_is_done_is_reported_once(int level, bool hasReward, string reported)
    {
        var goal = CoreObjectProxyManager.Instance.getStaticCoreObjects<Achievement>().First();
        (goal.AndroidRZ, goal.Total) = ("a,0,c,d", 5);
        var progress = AchievementEntity.Resolve(1)!;
        (progress.Template, progress.Level, progress.HasReward) = (goal.SerialNumber, level, hasReward);
        Lookups.Account!.Achievements = [progress.ID];

        var badges = lobby.Add<QXNotification>();
        lobby.Add<KSPlatformAchievementManager>();
        for (var i = 0; i < 2; i++)
            badges.Save(ENotifyID.Achievement, 1, notify: true);
        for (var i = 0; i < 50; i++)
        {
            engine.Step(0.1);
            Thread.Sleep(2); // the disk
        }
        var kept = "";
        new AchievementFile().Load(ids => kept = string.Join(' ', ids));
        Assert.Equal(reported, kept);
    }

    [Fact]
    public void Some_events_count_once_and_only_for_players_who_have_come_so_far()
    {
        Lookups.Account!.HighestTrophy = 199;
        KSAppsFlyer.TryLogTutorialComplete();
        Lookups.Account.HighestTrophy = 200;
        KSAppsFlyer.TryLogTutorialComplete();
        KSAppsFlyer.TryLogTutorialComplete();
        KSAppsFlyer.Log("");
        KSAppsFlyer.LogRevenue("EUR", "4.99", 1);
        var lines = File.ReadAllLines(EventFile.Path);
        Assert.Equal(2, lines.Length);
        Assert.Contains("\"Onboarding - Tutorial Complete\"", lines[0]);
        Assert.EndsWith("""
            "Event":"af_purchase","Values":{"af_currency":"EUR","af_revenue":"4.99","af_quantity":"1"}}
            """, lines[1]);
    }

    [Fact]
    public void The_last_megabyte_of_events_stays()
    {
        var text = new string('x', 10_000);
        for (var i = 0; i < 300; i++)
            KSAppsFlyer.Log($"{i} {text}");
        Assert.InRange(new FileInfo(EventFile.Path).Length + new FileInfo(EventFile.OldPath).Length, 500_000, 1_100_000);
        Assert.Contains("\"299 ", File.ReadLines(EventFile.Path).Last());
    }
}
