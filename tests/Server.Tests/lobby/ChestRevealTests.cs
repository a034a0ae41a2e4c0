using AutoGen;

namespace Server.Tests;

/// <summary>Chests, as a player opens them in the town.</summary>
public sealed class ChestRevealTests(RunningServer server) : IDisposable
{
    private readonly TimeSpan today = server.Time.Offset;

    public void Dispose() => server.Time.Offset = today;

    /// <summary>The free chest: what flies out of it is what the player has more, and nothing is skipped by quick taps.</summary>
    [Fact]
    public void What_comes_out_of_a_chest_is_what_the_account_gains()
    {
        using var gamer = new Gamer(server);
        server.Time.Offset += TimeSpan.FromHours(8);
        var before = Holdings.Now();
        gamer.Tap("Town/Gifts/FreeChest");
        var window = Wait<UIOpenChest>(gamer);

        var shown = new List<UIReward.Data>();
        gamer.Client.Hurry(() =>
        {
            if (window.Current is { } reward && !shown.Contains(reward)) shown.Add(reward);
            if (Scene.Find("OPEN_CHEST_WINDOW/Tap") is { IsActive: true }) gamer.Client.Engine.Tap("OPEN_CHEST_WINDOW/Tap");
            return Scene.Find("OPEN_CHEST_WINDOW/Summary/Done") is { LocalScale.X: 1 };
        });
        Assert.Equal(RewardList.Of(QXClient.ChestResult).Count, shown.Count);
        Assert.All(shown, reward => Assert.Equal(reward.After - before.GetValueOrDefault(reward.What), reward.Num));
        gamer.Tap("OPEN_CHEST_WINDOW/Summary/Done");
        gamer.Client.Hurry(() => gamer.Text("OwnGold") == $"{gamer.Client.Account.Gold:N0}");
    }

    [Fact]
    public void Escape_leads_from_a_chest_to_all_that_it_held_and_then_out()
    {
        using var gamer = new Gamer(server);
        server.Time.Offset += TimeSpan.FromHours(8);
        gamer.Tap("Town/Gifts/FreeChest");
        var window = Wait<UIOpenChest>(gamer);
        var held = RewardList.Of(QXClient.ChestResult).Count;
        Assert.Equal($"{held}", gamer.Text("Reveal/More/Left"));
        gamer.Client.Engine.Key(Key.Back);
        gamer.Rest();
        Assert.Equal((true, held), (window.isShown, Scene.Find("OPEN_CHEST_WINDOW/Summary")!.GetAllBelow<UIRewardChest>().Count));
        gamer.Client.Engine.Key(Key.Back);
        gamer.Rest();
        Assert.False(window.isDisplayed);
    }

    [Fact]
    public void A_gift_after_a_restart_comes_at_once_and_is_shown_once()
    {
        using var gamer = new Gamer(server);
        gamer.Client.Succeed(QXClient.LoginRewardSync(true)); // only that of the second day is a chest
        gamer.Client.Succeed(QXClient.UnlockChest(0, EChestUnlockMode.DailyFreeOpen));
        gamer.TakeGifts();
        QXModuleManager.Instance!.Restart();
        gamer.Client.Until(static () => QXModuleManager.current is not UILobby);
        gamer.EnterLobby();
        server.Time.Offset += TimeSpan.FromDays(1);
        gamer.Client.Succeed(QXClient.GetPlayerUpdateInfo());
        var (since, audience) = (Clock.Real, new Audience());
        QXClient.Views.Add(audience);
        var ask = UILobby.Ask(static () => QXClient.LoginRewardSync(true));
        gamer.Client.Until(static () => !UILobby.Instance!.IsAsking);
        QXClient.Views.Remove(audience);
        Assert.Equal((ErrorCode.SUCCEED, 1), (ask.error, audience.Chests));
        Assert.InRange(Clock.Real - since, 0, QXClient.CONNECTION_TIMEOUT / 2);
    }

    /// <param name="taps">So much has been taken out before another page comes over the chest.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(100)]
    public void A_chest_that_was_covered_goes_on(int taps)
    {
        using var gamer = new Gamer(server);
        server.Time.Offset += TimeSpan.FromHours(8);
        gamer.Tap("Town/Gifts/FreeChest");
        var window = Wait<UIOpenChest>(gamer);
        for (var tap = 0; tap < taps && !IsSummary(); tap++)
            TakeOut();
        var cover = UIWindowManager.LoadWindow<UINewArenaWindow>()!;
        cover.Show(KSArenaConfigDataCenter.Arenas[1]);
        gamer.Rest();
        Assert.False(window.Node.Active);
        cover.Close();
        gamer.Client.Hurry(() =>
        {
            if (Scene.Find("OPEN_CHEST_WINDOW/Tap") is { IsActive: true }) gamer.Client.Engine.Tap("OPEN_CHEST_WINDOW/Tap");
            return IsSummary();
        });
        Assert.Equal(RewardList.Of(QXClient.ChestResult).Count, Scene.Find("OPEN_CHEST_WINDOW/Summary")!.GetAllBelow<UIRewardChest>().Count);

        void TakeOut()
        {
            gamer.Client.Hurry(static () => Scene.Find("OPEN_CHEST_WINDOW/Tap") is { IsActive: true });
            gamer.Client.Engine.Tap("OPEN_CHEST_WINDOW/Tap");
            gamer.Rest();
        }

        static bool IsSummary() => Scene.Find("OPEN_CHEST_WINDOW/Summary/Done") is { IsActive: true, LocalScale.X: 1 };
    }

    /// <summary>Two free chests wait. The connection breaks while the first is opened; then one is left, and no more.</summary>
    [Theory]
    [InlineData(Wire.Way.ToServer)]
    [InlineData(Wire.Way.ToClient)]
    public void A_free_chest_is_opened_once_however_often_the_connection_breaks(Wire.Way way)
    {
        using var wire = new Wire(server.LobbyPort);
        using var gamer = new Gamer(server, wire.Port);
        server.Time.Offset += TimeSpan.FromHours(9);
        var (chest, gold) = (Scene.Find("Town")!.GetBelow<UIFreeChest>()!, gamer.Client.Account.Gold);
        gamer.Client.Hurry(() => chest.HasReward);

        wire.Break(Wire.Kind.Before, way);
        foreach (var isLeft in (bool[])[true, false])
        {
            chest.OnGUIClick();
            gamer.Client.Hurry(() =>
            {
                (UIWindowManager.TopWindow as UIOpenChest)?.Close();
                return gamer.Client.Account.Gold > gold && IsIdle() && chest.HasReward == isLeft;
            });
            gold = gamer.Client.Account.Gold;
        }
    }

    /// <summary>The server decides by the same times and prices.</summary>
    [Fact]
    public void A_slot_knows_how_long_its_chest_waits_and_what_that_costs()
    {
        using var gamer = new Gamer(server);
        var panel = UILobby.Instance!.ChestWindow!;
        var (chest, kind) = (CoreObjectProxyManager.Instance.getCoreObject<ChestEntity>(-5)!, KSChestConfigDataCenter.GetArenaChestConfig(2)!);
        (chest.Template, gamer.Client.Account.ChestList) = (kind.SerialNumber, [chest.ID]);
        var each = KSGameConfigDataCenter.GConfig.ChestSpeedUpDiamond;
        foreach (var (seconds, state, price) in new (int?, UIChestItem.ELockState, int)[]
        {
            (null, UIChestItem.ELockState.LOCK, KSChestConfigDataCenter.GetSpeedUpCost(kind.UnlockSecs)),
            (each + 60, UIChestItem.ELockState.COOLDOWN, 2),
            (60, UIChestItem.ELockState.COOLDOWN, 1),
            (0, UIChestItem.ELockState.FINISHED, 0),
        })
        {
            chest.UnlockDate = seconds is { } left ? (int)Lookups.UnixNow + left : 0;
            panel.Assign();
            Assert.Equal((state, price), (panel.Chests[0].LockState, panel.Chests[0].NeedStone));
        }
        Assert.All(panel.Chests.Skip(1), slot => Assert.Equal((UIChestItem.ELockState.EMPTY, -1), (slot.LockState, slot.NeedStone)));
    }

    /// <summary>Two chests at once are shown one after the other, each with its own contents.</summary>
    [Fact]
    public void Chests_wait_for_each_other()
    {
        using var gamer = new Gamer(server);
        server.Time.Offset += TimeSpan.FromHours(9);
        gamer.Client.Succeed(QXClient.UnlockChest(0, EChestUnlockMode.DailyFreeOpen));
        var first = QXClient.ChestResult.Resource;
        gamer.Client.Succeed(QXClient.UnlockChest(0, EChestUnlockMode.DailyFreeOpen));
        foreach (var gold in (int[])[first, QXClient.ChestResult.Resource])
        {
            var window = Wait<UIOpenChest>(gamer);
            gamer.Client.Hurry(() => window.Current is not null);
            Assert.Equal(gold, window.Current!.Num);
            window.Close();
            gamer.Client.Hurry(() => !window.isDisplayed || window.Current is null);
        }
    }

    private static bool IsIdle() =>
        UIWindowManager.Count == 0 && !UILobby.Instance!.IsRevealing && UILobby.Instance.DoWork(Enumerable.Empty<object>().GetEnumerator());

    private static T Wait<T>(Gamer gamer) where T : UIGenericWindow
    {
        gamer.Client.Until(() => UIWindowManager.TopWindow is T);
        return (T)UIWindowManager.TopWindow!;
    }

    private sealed class Audience : IClientView
    {
        public int Chests { get; private set; }

        void IClientView.ChestOpened(in SOpenChestResult result) => Chests++;
    }
}
