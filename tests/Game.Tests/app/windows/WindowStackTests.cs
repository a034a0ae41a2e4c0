using System.Reflection;
using Quorvex;
using Quorvex.Game;

namespace Game.Tests;

/// <summary>
/// Which windows are seen, and where the blurred page lies. A window is its style's letter and a number; "-O1" closes it.
/// Expected are the open ones from back to front: those seen with a star, the page as a bar.
/// </summary>
public sealed class WindowStackTests : IDisposable
{
    private readonly GalleryScreen screen = new();
    private readonly Dictionary<string, TestWindow> windows = [];

    public void Dispose() => screen.Dispose();

    [Theory]
    [InlineData("F1 O2", "F1* | O2*")]
    [InlineData("F1 O2 O3", "F1* O2 | O3*")]
    [InlineData("F1 O2 O3 -O3", "F1* | O2*")]
    [InlineData("F1 O2 -O2", "F1*")]
    [InlineData("F1 F2", "F1 F2*")]
    [InlineData("F1 F2 -F2", "F1*")]
    [InlineData("M1 O2", "M1* | O2*")]
    [InlineData("M1 F2", "M1* F2*")]
    [InlineData("O1 M2", "| O1 M2*")]
    [InlineData("O1 S2", "| O1* S2*")]
    [InlineData("A1 O2", "| O2* A1*")]
    [InlineData("O1 A2 -A2", "| O1*")]
    [InlineData("O1 O2 O3 -O2", "O1 | O3*")]
    [InlineData("O1 O2 O1", "O2 | O1*")]
    [InlineData("O1 O1", "| O1*")]
    [InlineData("O1 O2 F3 all", "")]
    [InlineData("O1 S2 -O1 O3", "S2 | O3*")]
    public void Windows_give_way_and_come_back(string steps, string expected)
    {
        foreach (var step in steps.Split(' '))
        {
            if (step == "all") UIWindowManager.PopAllWindows();
            else if (step[0] == '-') windows[step[1..]].Close();
            else Window(step).Show();
            screen.Wait(0.05);
        }
        screen.Wait(1);
        Assert.Equal(expected, Shown());
    }

    [Fact]
    public void The_opener_is_told_only_when_it_is_covered_and_uncovered()
    {
        var opener = new Opener();
        Window("O1").Show(opener);
        Window("O2").Show(opener);
        windows["O1"].Close(); // not on top
        windows["O2"].Close();
        Window("O3").Show(opener);
        UIWindowManager.PopAllWindows();
        Assert.Equal("covered covered uncovered covered", string.Join(' ', opener.Heard));
    }

    /// <param name="late">Seconds after the window has closed by itself.</param>
    [Theory]
    [InlineData(0.1, 0)]
    [InlineData(0.6, 1)]
    public void Whoever_reaches_for_a_button_that_has_just_gone_taps_nothing(double late, int expected)
    {
        var window = UIWindowManager.LoadWindow<UIModifyNameWindow>()!;
        var (below, taps) = (new UiNode { Size = new(2000, 2000) }, 0);
        below.SetParent(Scene.Find("Layers")!.Parent);
        below.PlaceBefore(Scene.Find("Layers")!);
        below.Add<TouchArea>();
        below.Add<Button>().Click.Add(() => taps++);
        window.Show();
        screen.Wait(1.5);
        var place = ((UiNode)window.Node.GetBelow<Button>()!.Node).WorldRect.Center;
        window.Close();
        screen.Wait(late);
        screen.Engine.Tap(place);
        Assert.Equal(expected, taps);
    }

    [Fact]
    public void A_missing_window_ends_the_wait_and_leaves_no_box()
    {
        var load = UIWindowManager.LoadWindowAsync<UIGenericWindow>("NOT_THERE");
        screen.Wait(1);
        Assert.False(load.keepWaiting);
        Assert.Null(load.target);
        Assert.False(UIMessage.Instance!.isShown);
        Assert.Equal("there is no window NOT_THERE", Assert.Single(screen.Complaints));
    }

    [Fact]
    public void Two_taps_in_a_row_load_one_window()
    {
        var loads = new[] { UIWindowManager.LoadWindowAsync<UITabWindow>("GALLERY_WINDOW"), UIWindowManager.LoadWindowAsync<UITabWindow>("GALLERY_WINDOW") };
        screen.Wait(0.2);
        Assert.NotNull(loads[0].target);
        Assert.Same(loads[0].target, loads[1].target);
        Assert.False(loads[0].target!.Node.Active);
    }

    /// <summary>A slip in a name would show only when somebody opens the window.</summary>
    [Fact]
    public void Every_window_that_names_its_template_is_made_by_it()
    {
        foreach (var window in typeof(UIGenericWindow).Assembly.GetTypes())
            if (window.GetCustomAttribute<WindowAttribute>() is { Template: var template })
                Assert.Equal((template, window), (template, ResourceBundle.Load<UIGenericWindow>("window/" + template)?.GetType()));
    }

    private TestWindow Window(string name)
    {
        if (windows.TryGetValue(name, out var known))
            return known;
        TestWindow.NextStyle = name[0] switch
        {
            'F' => WindowStyles.FullScreen,
            'M' => WindowStyles.Master,
            'S' => WindowStyles.SubMenu,
            'A' => WindowStyles.AlwaysTop,
            _ => WindowStyles.Overlay,
        };
        return windows[name] = new UiNode { Name = name }.Add<TestWindow>();
    }

    private string Shown()
    {
        var open = windows.Where(pair => pair.Value.WindowNode.List is not null).Select(pair => pair.Key).ToHashSet();
        return string.Join(' ', Scene.Find("Layers")!.Children.ToArray()
            .Where(node => open.Contains(node.Name) || node is { Name: "Mask", Active: true })
            .Select(node => node.Name == "Mask" ? "|" : node.Get<UIGenericWindow>()!.isShown && node.Get<Group>()!.Alpha == 1 ? node.Name + "*" : node.Name));
    }

    private sealed class TestWindow : UIGenericWindow
    {
        public static WindowStyles NextStyle { get; set; }

        protected override void OnPrepare()
        {
            (m_Style, m_CanvasGroup) = (NextStyle, Node.Add<Group>());
            base.OnPrepare();
        }
    }

    private sealed class Opener : IGenericWindowHandler
    {
        public List<string> Heard { get; } = [];
        public void OnEnterBackground() => Heard.Add("covered");
        public void OnAssignForeground() => Heard.Add("uncovered");
    }
}
