using System.Numerics;

namespace Server.Tests;

/// <summary>Somebody who taps whatever can be tapped, and often beside it. Nothing breaks, and there is always a way on.</summary>
public sealed class ClumsyTests(RunningServer server)
{
    private const int Taps = 250;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Whatever_is_tapped_the_lobby_goes_on(int seed)
    {
        using var gamer = new Gamer(server);
        using var complaints = new Complaints(LogLevel.Error);
        var (dice, story) = (new Random(seed), new List<string>());
        for (var tap = 0; tap < Taps && !gamer.Client.Engine.IsQuitting; tap++)
        {
            story.Add(Act(gamer, dice));
            for (var frame = dice.Next(2, 12); frame > 0; frame--)
            {
                gamer.Client.Skip(0.05);
                gamer.Client.Engine.Step();
            }
            Assert.True(complaints.First is null, $"{complaints.First}\nafter {string.Join(", ", story.TakeLast(12))}");
        }
    }

    private static string Act(Gamer gamer, Random dice)
    {
        var engine = gamer.Client.Engine;
        if (dice.Next(12) == 0)
        {
            engine.Key(Key.Back);
            return "Escape";
        }
        Component[] buttons = [.. QXModuleManager.Instance!.Node.GetAllBelow<Button>(), .. QXModuleManager.Instance.Node.GetAllBelow<Toggle>()];
        if (dice.Next(6) == 0 || buttons.Length == 0)
        {
            var (from, to) = (new Vector2(dice.Next(720), dice.Next(1280)), new Vector2(dice.Next(720), dice.Next(1280)));
            engine.Drag(from, to, 0.1);
            return $"{from} to {to}";
        }
        var button = buttons[dice.Next(buttons.Length)].Node;
        engine.Tap(((UiNode)button).WorldRect.Center);
        return $"{button.Parent?.Name}/{button.Name}";
    }
}
