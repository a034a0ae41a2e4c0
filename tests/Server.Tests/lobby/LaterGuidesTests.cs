using System.Collections;

namespace Server.Tests;

/// <summary>Guides that come when something first matters to the player.</summary>
public sealed class LaterGuidesTests(RunningServer server) : IDisposable
{
    private readonly TimeSpan today = server.Time.Offset;

    public void Dispose() => server.Time.Offset = today;

    [Fact]
    public void Each_comes_once_at_its_time_and_one_a_visit()
    {
        using var gamer = new Gamer(server);
        (int Trophies, string Guides)[] careers =
        [
            (0, ""),
            (70, "name peoples"),
            (120, "name peoples shop"),
            (249, "shop guild"),
            (500, "events"),
            (650, ""),
        ];
        foreach (var (trophies, guides) in careers)
        {
            gamer.Client.Account.Trophy = trophies;
            var seen = new List<string>();
            while (Next() is { } task)
            {
                seen.Add(task.Key);
                task.OnFinished();
            }
            Assert.Equal($"{trophies}: {guides}", $"{trophies}: {string.Join(' ', seen)}");
            seen.ForEach(static key => Prefs.Delete(GuideTaskSchedule.kPrefix + key));
        }
    }

    [Theory]
    [InlineData(299, 3, "Town")]
    [InlineData(300, 2, "Town")]
    [InlineData(300, 3, "SHOP_WINDOW")]
    public void The_subscription_is_shown_once_to_whoever_has_stayed_up_long_enough(int trophies, int battles, string page)
    {
        using var gamer = new Gamer(server);
        gamer.Client.Account.Trophy = trophies;
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_GUIDE_SUBSCRIPTION_BATTLE, battles);
        var lobby = UILobby.Instance!;
        lobby.StartTask(new GuideExecutionGotoSubscription().OnStart());
        gamer.Rest();
        Assert.Equal(("Town", page != "Town"), (lobby.CurrentPage.Name, UIMessage.Instance!.isShown)); // nobody is moved without a word
        gamer.Agree();
        gamer.Rest();
        Assert.Equal(page, lobby.CurrentPage.Name);
        lobby.GotoPage("Town");
        lobby.StartTask(new GuideExecutionGotoSubscription().OnStart());
        gamer.Rest();
        Assert.Equal(("Town", false), (lobby.CurrentPage.Name, UIMessage.Instance.isShown));
    }

    [Theory]
    [InlineData(0, 160, "150+")]
    [InlineData(1, 310, "300+")]
    [InlineData(1, 160, "")]
    [InlineData(2, 160, "")]
    [InlineData(null, 160, "")]
    public void A_new_arena_tells_what_is_found_there(int? last, int trophies, string told)
    {
        using var gamer = new Gamer(server);
        gamer.Client.Account.Trophy = trophies;
        LastArena.Value = last;
        var isOver = false;
        UILobby.Instance!.StartTask(Steps());
        gamer.Client.Until(() => isOver || UIWindowManager.TopWindow is UINewArenaWindow);
        var row = UIWindowManager.TopWindow?.Node.GetBelow<UIArenaItem>();
        Assert.Equal(told, row?.Node.GetAllBelow<Label>().First(static label => label.Text.EndsWith('+')).Text ?? "");
        if (row is not null)
        {
            var arena = CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.ArenaConfig>().Last(arena => arena.Trophy <= trophies);
            Assert.Equal(new[] { arena.Normal, arena.Rare, arena.Epic, arena.Legendary }.Sum(static cards => cards?.Length ?? 0), row.Node.GetAllBelow<UIArenaCard>().Count);
            UIWindowManager.TopWindow!.Close();
        }
        gamer.Client.Until(() => isOver);
        Assert.False(new GuideTriggerArenaChange().TestTriggered());

        IEnumerator Steps()
        {
            if (new GuideTriggerArenaChange().TestTriggered()) yield return new GuideExecutionArenaShow { Finder = { Path = "Island/Emblem" } }.OnStart();
            isOver = true;
        }
    }

    [Fact]
    public void A_new_arena_waits_for_a_chest_that_the_player_has_begun_to_open()
    {
        using var gamer = new Gamer(server);
        server.Time.Offset += TimeSpan.FromHours(8);
        gamer.Client.Account.Trophy = 160;
        LastArena.Value = 0;
        UILobby.Instance!.Leisure.Enabled = true;
        UILobby.Instance.StartTask(new GuideExecutionArenaShow { Finder = { Path = "Island/Emblem" } }.OnStart());
        gamer.Tap("Town/Gifts/FreeChest");
        gamer.Client.Until(static () => UIWindowManager.Count > 0);
        gamer.Rest();
        Assert.IsType<UIOpenChest>(UIWindowManager.TopWindow).Close();
        gamer.Client.Hurry(static () => UIWindowManager.TopWindow is UINewArenaWindow);
    }

    /// <summary>What the chain that begins with the name would do at this visit.</summary>
    private static GuideTaskSchedule? Next()
    {
        var step = ResourceBundle.Load<GuideStatement>("guide/Name") as GuideStatementIf;
        Assert.NotNull(step);
        while (step is not null && !step.Trigger!.TestTriggered())
            step = step.FalseState as GuideStatementIf;
        return step?.TrueState as GuideTaskSchedule;
    }
}
