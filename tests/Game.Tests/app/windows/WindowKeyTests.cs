using Quorvex;
using Quorvex.Game;

namespace Game.Tests;

/// <summary>
/// What keys do in windows. A case is typed as it stands; expected are the texts of all fields, and what has become of the window.
/// </summary>
public sealed class WindowKeyTests : IDisposable
{
    private readonly GalleryScreen screen = new();

    public void Dispose() => screen.Dispose();

    [Theory]
    [InlineData("LEAGUE_CREATE_WINDOW", "lost[Tab]Cup[Tab]Ours[Tab]key[Tab]key", "Cup Ours key key open")]
    [InlineData("LEAGUE_CREATE_WINDOW", "[Tab]Cup[+Tab]key[Tab]Bowl", "Bowl   key open")]
    [InlineData("LEAGUE_CREATE_WINDOW", "[Tab]Cup[Enter]", "Cup    open done")]
    [InlineData("ModifyName_WINDOW", "Ann[Enter]", "Ann open done")]
    [InlineData("ModifyName_WINDOW", "Ann[Back]", "Ann closed")]
    [InlineData("REDEEMCODE_WINDOW", "GIFT[Enter]", "GIFT open done")]
    public void Keys_go_through_a_window_as_on_any_desk(string name, string typed, string expected)
    {
        var window = UIWindowManager.LoadWindow<UIGenericWindow>(name)!;
        window.Show();
        screen.Wait(0.8);
        var isDone = "";
        foreach (var button in window.Node.GetAllBelow<Button>().Where(static button => button.Look is "button green" or "button amber"))
        {
            button.Click.Clear();
            button.Click.Add(() => isDone = " done");
        }
        foreach (var part in typed.Split('[', ']').Select(static (text, i) => (text, IsKey: i % 2 == 1)))
        {
            screen.Engine.Input.IsShiftDown = part.text.StartsWith('+');
            if (part.IsKey) screen.Engine.Key(Enum.Parse<Key>(part.text.TrimStart('+')));
            else screen.Engine.Type(part.text);
        }
        var fields = window.Node.GetAllBelow<TextInput>().Select(static field => field.Text);
        Assert.Equal(expected, $"{string.Join(' ', fields)} {(window.isShown ? "open" : "closed")}{isDone}");
    }

    [Fact]
    public void The_field_of_a_window_that_came_by_itself_is_ready_once_it_takes_touches()
    {
        var layer = UIWindowManager.Instance!.Node;
        var group = layer.Get<Group>() ?? layer.Add<Group>();
        group.Blocks = false;
        var window = UIWindowManager.LoadWindow<UIGenericWindow>("ModifyName_WINDOW")!;
        window.Show();
        screen.Wait(0.8);
        group.Blocks = true;
        screen.Wait(0.1);
        screen.Engine.Type("Ann");
        Assert.Equal("Ann", window.Node.GetBelow<TextInput>()!.Text);
    }
}
