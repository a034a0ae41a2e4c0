using System.Collections;

namespace Server.Tests;

/// <summary>Scripts that lead through the lobby.</summary>
public sealed class LessonTests(RunningServer server)
{
    [Fact]
    public void A_lesson_waits_for_the_player_and_leaves_only_its_button_to_him()
    {
        using var gamer = new Gamer(server);
        var isDone = false;
        var guide = TakeOver();
        var practice = Scene.Find("Practice")!;
        var (parent, place, box) = (practice.Parent, practice.Index, BoxOf(practice));
        UILobby.Instance!.ShowExerciseWindow();
        gamer.Client.Engine.Step(1);
        guide.RunInternal(new GuideStatementBlock
        {
            OverwriteRaycast = true,
            Statements = [new GuideExecutionObjectOperation { Finder = new() { Path = "Practice" }, Operation = GuideExecutionObjectOperation.OperationType.Click }, new Note { Write = () => isDone = true }],
        });
        gamer.Client.Engine.Step(1);
        gamer.Client.Engine.Step(1);
        Assert.Null(Scene.Find("GUIDE_WINDOW"));
        UIWindowManager.TopWindow!.Close();
        gamer.Client.Until(static () => UIGuideWindow.Shown is not null);
        gamer.Client.AtOnce(() => gamer.Client.Engine.Tap("Battle")); // so soon he means what was there before
        gamer.Client.Hurry(static () => UIWindowManager.TopWindow is UIGeneralMatchWindow);
        UIWindowManager.TopWindow!.Close();
        gamer.Client.Until(() => practice.Parent != parent);
        gamer.Rest();
        Assert.Equal(box, BoxOf(practice));
        Assert.Throws<InvalidOperationException>(() => gamer.Client.Engine.Tap("Battle"));
        Assert.False(isDone);
        gamer.Client.Engine.Tap("Practice");
        gamer.Client.Until(() => isDone);
        Assert.Equal((parent, place, box), (practice.Parent, practice.Index, BoxOf(practice)));
        gamer.Client.Until(() => Scene.Find("EXERCISE_WINDOW") is not null); // the button has worked as always
    }

    [Fact]
    public void Whoever_closes_the_window_of_a_lesson_goes_on_and_finds_its_button_there_again()
    {
        using var gamer = new Gamer(server);
        var isOver = false;
        TakeOver().RunInternal(new GuideStatementBlock
        {
            OverwriteRaycast = true,
            Statements =
            [
                new GuideExecutionWindowOperation { WindowName = "SETTING_WINDOW" },
                new GuideExecutionObjectOperation { Finder = new() { Path = "Rename" }, Operation = GuideExecutionObjectOperation.OperationType.Click },
                new Note { Write = () => isOver = true },
            ],
        });
        gamer.Client.Hurry(static () => Gesture is not null);
        UIWindowManager.FindWindow<UISettingWindow>()!.Close();
        gamer.Client.Hurry(() => isOver);
        gamer.Open<UISettingWindow>(static () => UILobby.Instance!.ShowSettingWindow());
        Assert.NotNull(Scene.Find("SETTING_WINDOW")!.GetAllBelow<Button>().Find(static button => button.Node.Name == "Rename"));
    }

    /// <summary>Nothing else can be touched, so the player could not go on.</summary>
    [Fact]
    public void What_a_lesson_points_at_stays_in_sight_when_the_window_gets_narrow()
    {
        using var gamer = new Gamer(server);
        Canvas.Resize(1920, 1080);
        UILobby.Instance!.GotoPage(UICardPage.Instance!);
        gamer.Rest();
        var card = UICardPage.Instance!.Cards.MinBy(static card => card.origin!.contentRect.WorldRect.Y)!;
        TakeOver().RunInternal(new GuideStatementBlock
        {
            OverwriteRaycast = true,
            Statements = [new GuideExecutionCardOperation { CardFinder = new() { CardID = card.cardData!.SerialNumber }, Operation = GuideExecutionCardOperation.OperationType.Click }],
        });
        gamer.Client.Hurry(static () => Gesture is not null);
        Canvas.Resize(720, 1280);
        gamer.Rest();
        Assert.InRange(((UiNode)card.Node).WorldRect.Center.Y, 0, 1280);
        gamer.Client.Engine.Tap(((UiNode)card.Node).WorldRect.Center);
        gamer.Client.Hurry(static () => Gesture is null);
        gamer.Rest();
        Assert.Equal(BoxOf(card.origin!.contentRect), BoxOf(card.Node));
    }

    [Fact]
    public void Tasks_have_their_turns_in_order_and_those_that_are_over_never_come_again()
    {
        using var gamer = new Gamer(server);
        var events = new List<string>();
        var once = new GuideTaskSchedule { Key = "once", Value = "open", CloseOnFinished = true, Statement = Say("once") };
        var script = new GuideStatementBlock { Statements = [new GuideTaskPost { Statement = Say("first") }, once, new GuideTaskPost { Statement = Say("last") }] };
        Run(gamer, script);
        Run(gamer, script);
        Assert.Equal(["first", "once", "last", "first", "last"], events);

        Note Say(string word) => new() { Write = () => events.Add(word) };
    }

    [Fact]
    public void The_lesson_about_clocks_points_past_a_box_that_is_ready_until_one_runs()
    {
        using var gamer = new Gamer(server, device: Errand.Equip(server, static account =>
        {
            (account.StreakChest, account.SeasonReward, account.SeasonChooseReward) = (0, [], []);
            account.ChestList = [account.ChestList![^1], .. account.ChestList[..^1]];
        }));
        gamer.Client.Succeed(QXClient.TutorialChest(520010004));
        UILobby.Instance!.ChestWindow!.Assign();
        gamer.Client.Account.Trophy = 30;
        TakeOver().RunInternal(new GuideStatementBlock { Statements = [ResourceBundle.Load<GuideStatement>("guide/Clock")!] });
        gamer.Client.Hurry(static () => Gesture is not null);
        gamer.Rest();
        var chest = Gesture!.Node.Parent!.Get<UIChestItem>()!;
        Assert.Equal(UIChestItem.ELockState.LOCK, chest.LockState);
        gamer.Client.Engine.Tap(((UiNode)chest.Node).WorldRect.Center);
        gamer.Client.Until(static () => UIWindowManager.TopWindow is UIChestUnlockWindow { isAnimating: false } && UILobby.Instance is { IsWorking: false });
        gamer.Tap("row/Unlock");
        gamer.Client.Hurry(() => chest.LockState == UIChestItem.ELockState.COOLDOWN && Gesture is null);
    }

    /// <summary>The player comes twice on the first day. "Not again today" is ticked from the start.</summary>
    [Fact]
    public void A_season_is_told_of_once_a_day_in_its_first_three_days()
    {
        using var gamer = new Gamer(server);
        var today = server.Time.Offset;
        var seasons = ResourceBundle.Load<GuideStatementBlock>("guide/Entry")!.Statements.OfType<GuideStatementIf>().Select(static step => step.TrueState).OfType<GuideStatementBlock>().Single();
        var start = CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.GuideSchedule>().Select(static record => DateTimeRange.Parse(record).Start!.Value).Where(static start => start > Lookups.UtcNow).Min();
        try
        {
            foreach (var (day, isTold) in new[] { (-1, false), (0, true), (0, false), (1, true), (2, true), (3, false) })
            {
                server.Now = start.AddDays(day).AddHours(12);
                Run(gamer, seasons);
                Assert.Equal(isTold ? "GUIDE_NOTICE_WINDOW" : null, UIWindowManager.TopWindow?.Node.Name);
                UIWindowManager.TopWindow?.Close();
            }
        }
        finally
        {
            server.Time.Offset = today;
        }
    }

    /// <summary>Both have waited for the same long rest.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_gift_and_a_notice_never_come_together(bool isGiftFirst)
    {
        using var gamer = new Gamer(server);
        var (guide, leisure) = (TakeOver(), UILobby.Instance!.Leisure);
        var isGiven = false;
        Assert.NotNull(UIWindowManager.LoadWindow<UIGuideNoticeWindow>("GUIDE_NOTICE_WINDOW"));
        leisure.Introduce();
        if (isGiftFirst) UILobby.Instance.StartTask(Give());
        guide.RunInternal(new GuideStatementBlock
        {
            Statements = [new GuideTaskPost { Statement = new GuideExecutionNotice { ContentAsset = ResourceBundle.Load<UIGuideNoticeContent>("guide/SeasonNotice") } }],
        });
        if (!isGiftFirst) UILobby.Instance.StartTask(Give());
        gamer.Client.Hurry(() => isGiven || UIWindowManager.Count > 0);
        gamer.Rest();
        Assert.NotEqual(isGiven, UIWindowManager.Count > 0);

        IEnumerator Give()
        {
            yield return leisure.WaitForTurn();
            isGiven = true;
        }
    }

    private static UIGesture? Gesture => QXModuleManager.current?.Node.GetBelow<UIGesture>();

    /// <summary>As long as a player has to rest who has just had another guide.</summary>
    private static void Run(Gamer gamer, GuideStatement script)
    {
        TakeOver().RunInternal(script);
        var end = Clock.Real + 70;
        gamer.Client.Hurry(() => Clock.Real > end, _ => gamer.Client.IsAsking ? 0 : 0.3);
    }

    /// <summary>The lobby's own guide has other plans.</summary>
    private static UIGuideMachine TakeOver()
    {
        UIGuideMachine.Instance?.Remove();
        UILobby.Instance!.Leisure.Enabled = true;
        return UILobby.Instance.Node.Add<UIGuideMachine>();
    }

    private static string BoxOf(Node node) => ((UiNode)node).WorldRect is var box ? $"{box.X:0} {box.Y:0} {box.Width:0} {box.Height:0}" : "";

    private sealed class Note : GuideExecution
    {
        public Action Write = static () => { };

        public override IEnumerator? OnStart()
        {
            Write();
            return null;
        }
    }
}
