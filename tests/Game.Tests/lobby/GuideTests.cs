using Quorvex;
using Quorvex.Game;

namespace Game.Tests;

/// <summary>Scripts that lead through the lobby, in the real one without a server.</summary>
public sealed class GuideTests : IDisposable
{
    private static readonly DateTime Noon = new(2026, 5, 3, 12, 0, 0, DateTimeKind.Utc);

    private readonly LonelyGame game = new();

    public GuideTests()
    {
        Guide.Stop();
        Lookups.Clock = new FixedTime(Noon);
    }

    private Engine engine => game.Engine;

    public void Dispose()
    {
        Lookups.Clock = TimeProvider.System;
        game.Dispose();
    }

    [Theory]
    [InlineData("open", "now")]
    [InlineData("close", "never")]
    [InlineData("", "never")]
    [InlineData("open@2026-05-01 00:00:00Z~2026-05-08 00:00:00Z", "now")]
    [InlineData("open@2026-05-03 12:00:00Z", "now")]
    [InlineData("open@~2026-05-03 12:00:00Z", "never")]
    [InlineData("open@2026-05-03 14:00+01:00~", "later")]
    [InlineData("open@soon", "never")]
    [InlineData("open@", "never")]
    public void What_is_stored_says_when_a_task_comes(string stored, string expected)
    {
        var task = new GuideTaskSchedule { Key = "test", Value = stored, Statement = new GuideStatementBlock() };
        var scheduler = task.GetScheduler();
        Assert.Equal(expected, scheduler.IsReady() ? "now" : scheduler.IsExpired() ? "never" : "later");
    }

    [Theory]
    [InlineData("2026-05-01 00:00:00Z~2026-05-08 00:00:00Z", "2026-05-04 00:00:00Z~2026-05-08 00:00:00Z")]
    [InlineData("2026-05-06 00:00:00Z", "2026-05-06 00:00:00Z")]
    [InlineData("2026-05-01 00:00:00Z~2026-05-03 18:00:00Z", "2026-05-03 18:00:00Z~2026-05-03 18:00:00Z")]
    [InlineData("", "2026-05-04 00:00:00Z")]
    public void A_notice_can_be_put_off_until_tomorrow(string range, string expected) =>
        Assert.Equal(expected, DateTimeRange.Parse(range).PreventToday().ToString());

    [Theory]
    [InlineData(GuideTriggerCore.CoreCondition.Large, "9", true)]
    [InlineData(GuideTriggerCore.CoreCondition.Large, "10", false)]
    [InlineData(GuideTriggerCore.CoreCondition.LessEquals, "10", true)]
    [InlineData(GuideTriggerCore.CoreCondition.Equals, "ten", false)]
    [InlineData(GuideTriggerCore.CoreCondition.HasKey, "10", false)]
    public void Numbers_are_compared_as_the_script_says(GuideTriggerCore.CoreCondition condition, string value, bool expected)
    {
        Prefs.Set("Wins", 10);
        var trigger = new GuideTriggerCore
        {
            Source = GuideTriggerCore.CoreSourceType.Preferences,
            Key = "Wins",
            ValueType = GuideTriggerCore.CoreValueType.Integer,
            Condition = condition,
            Value = value,
        };
        Assert.Equal(expected, trigger.TestTriggered());
    }

    /// <summary>As on a chest, whose slot is a button with others in it.</summary>
    [Fact]
    public void Any_button_of_what_the_hand_points_at_ends_the_lesson()
    {
        var top = new UiNode();
        top.SetParent(null);
        top.Add<Canvas>().Order = int.MaxValue;
        var slot = Button(top, 300);
        var open = Button(slot, 100);
        var lesson = Guide.StartTask(UIGesture.CreateTouch(slot, handleEvent: true).WaitClickedAndDestroy());
        engine.Step(0.1);
        engine.Tap(open.WorldRect.Center);
        engine.Step(0.1);
        Assert.False(lesson.IsRunning);

        static UiNode Button(Node parent, float size)
        {
            var node = new UiNode();
            node.SetParent(parent);
            node.Place("center", new(size));
            node.Add<TouchArea>();
            node.Add<Button>();
            return node;
        }
    }

    private static UIGuideMachine Guide => UIGuideMachine.Instance ?? UILobby.Instance!.Node.Add<UIGuideMachine>();

    private sealed class FixedTime(DateTime now) : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => now;
    }
}
