using AutoGen;
using Quorvex;
using Quorvex.Game;

namespace Game.Tests;

/// <summary>What a player is told, and after how many hours, who leaves the window now.</summary>
public sealed class ReminderTests : IDisposable
{
    private static readonly DateTimeOffset Now = new(2026, 12, 23, 12, 0, 0, TimeSpan.Zero);

    private readonly Screen screen = new();
    private readonly Engine engine;
    private readonly StandingClock clock = new() { Now = Now };
    private readonly Account account;
    private readonly DesktopReminders reminders;
    private readonly QXNotificationService service;

    public ReminderTests()
    {
        engine = Engine.Open(new() { Clock = new ManualTime() }, screen);
        Lookups.Clock = clock;
        CoreObjectProxyManager.Instance.loadBinary(File.ReadAllBytes(Path.Combine(ContentFolder.Path, ContentFolder.DataSheet)));
        Lookups.Account = account = Account.Resolve(1)!;
        // Without chests, guild and offers.
        (account.ChestList, account.ChestDailyFreeStartDate) = ([], 0);
        var node = new Node("Services");
        node.SetParent(null);
        Services.Reminders = reminders = node.Add<DesktopReminders>();
        service = node.Add<QXNotificationService>();
        Platform.Desktop = new();
    }

    public void Dispose()
    {
        KSNotification.Clear();
        (Services.Reminders, Lookups.Account, Lookups.Clock) = (null, null, TimeProvider.System);
        engine.Dispose();
        CoreObjectProxyManager.Instance.unload();
    }

    [Fact]
    public void Each_thing_is_told_when_it_is_ready_and_not_before_or_twice()
    {
        var each = KSChestConfigDataCenter.GetUnlockSecs(UIFreeChest.FREE_CHEST_TYPE) / 3600.0;
        account.ChestDailyFreeStartDate = In(1 - each);
        (account.ChestDailyCrownCount, account.ChestDailyCrownRefreshDate) = (10, In(4));
        (account.ShopEpicChestAvailableDays, account.ShopChestOfferRefreshDate) = (3, In(2));
        Assert.Equal(
            $"1 A free matchbox; 4 The Crown Box is back; {1 + each} No room for more matchboxes; 50 A Velvet Hatbox is in the shop; 204 A new season begins",
            Told());

        // What has passed, or is not so.
        account.ChestDailyFreeStartDate = In(-2 * each);
        account.ChestDailyCrownCount = 9;
        account.ShopEpicChestAvailableDays = 21;
        Assert.Equal("204 A new season begins", Told());
    }

    [Theory]
    [InlineData(true, "204 A new season begins")]
    [InlineData(false, "")]
    public void What_was_announced_for_a_day_comes_again_only_if_it_is_yearly(bool isYearly, string told)
    {
        foreach (var row in CoreObjectProxyManager.Instance.getStaticCoreObjects<Notification>())
            row.Yearly = isYearly;
        Assert.Equal(told, Told());
    }

    [Theory]
    [InlineData(900, false)]
    [InlineData(901, true)]
    public void Nobody_is_called_for_a_short_chest(int seconds, bool isTold)
    {
        var chest = ChestEntity.Resolve(2)!;
        ChestConfig.Resolve(chest.Template)!.UnlockSecs = seconds;
        chest.UnlockDate = In(0.2);
        account.ChestList = [chest.ID];
        Assert.Equal(isTold, Told().Contains("Your chest is open", StringComparison.Ordinal));
    }

    [Fact]
    public void Coming_back_takes_all_back_and_leaving_often_leaves_one_set()
    {
        account.ChestDailyFreeStartDate = In(0);
        Leave();
        Assert.Equal(0, Waiting); // the log-in has not ended yet
        ComeBack();
        service.Enabled = true;
        Leave();
        var set = Waiting;
        Assert.InRange(set, 2, 50);
        for (var i = 0; i < 50; i++)
        {
            ComeBack();
            Assert.Equal(0, Waiting);
            Leave();
            Assert.Equal(set, Waiting);
        }
        ComeBack();
        Assert.Equal("", Run());

        Leave();
        KSDataCache.Clear(); // another account comes
        Assert.Equal("", Run());
    }

    private static int Waiting => Prefs.Get("NotificationCacheIDs").Split(',', StringSplitOptions.RemoveEmptyEntries).Length;

    private static int In(double hours) => (int)Now.AddHours(hours).ToUnixTimeSeconds();

    private void Leave() => Focus(false);
    private void ComeBack() => Focus(true);

    private void Focus(bool isFocused)
    {
        screen.IsFocused = isFocused;
        engine.Step();
    }

    /// <summary>What the desktop says in the ten days after the player has left, with the hours.</summary>
    private string Told()
    {
        service.Enabled = true;
        ComeBack();
        Leave();
        return Run();
    }

    private string Run()
    {
        var told = new List<string>();
        for (var minutes = 0; minutes <= 10 * 24 * 60; minutes += 6)
        {
            clock.Now = Now.AddMinutes(minutes);
            engine.Step();
            told.AddRange(Platform.Desktop.Notes.Select(note => $"{minutes / 60.0} {note.Title}"));
            Platform.Desktop.Notes.Clear();
        }
        clock.Now = Now;
        return string.Join("; ", told);
    }

    private sealed class Screen : IDisplay
    {
        public bool IsClosing => false;
        public bool IsFocused { get; set; } = true;
        public bool IsMinimised => false;
        public void Read(RawInput input) { }
        public void Draw() { }
        public void Dispose() { }
    }

    private sealed class StandingClock : TimeProvider
    {
        public DateTimeOffset Now { get; set; }
        public override DateTimeOffset GetUtcNow() => Now;
    }
}
