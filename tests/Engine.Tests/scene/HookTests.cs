using Quorvex;

namespace Engine.Tests;

/// <summary>Which hooks run, and when, as trees are copied, switched, moved and destroyed.</summary>
public sealed class HookTests : IDisposable
{
    private static readonly List<string> Calls = [];
    private readonly Quorvex.Engine engine = Quorvex.Engine.Headless();
    private readonly Node template = new("A"), hidden = new("Hidden") { Active = false }, shown = new("Shown");
    private readonly Driver driver;
    private Node? copy;

    public HookTests()
    {
        hidden.SetParent(null);
        shown.SetParent(null);
        driver = shown.Add<Driver>();
        template.AddToTemplate(typeof(Speaker));
        var child = new Node("B");
        child.AddToTemplate(typeof(Speaker));
        child.SetParent(template);
        Calls.Clear();
    }

    public void Dispose() => engine.Dispose();

    // The template is A with B below it. "~" does a thing inside a frame, "/" cuts the calls of one step from the next.
    [Theory]
    [InlineData("copy / step / step", "A create, B create, A on, B on / A start, B start, A frame, B frame, A late, B late / A frame, B frame, A late, B late")]
    [InlineData("~copy / step", "A create, B create, A on, B on, A start, B start / A frame, B frame, A late, B late")]
    [InlineData("store-B-off copy / B.on / B.off B.on", "A create, A on / B create, B on / B off, B on")]
    [InlineData("copy-hidden step / show", "A create, B create / A on, B on")]
    [InlineData("copy-hidden move / step", "A create, B create, A on, B on / A start, B start, A frame, B frame, A late, B late")]
    [InlineData("copy A.off / step / A.on", "A create, B create, A on, B on, A off, B off /  / A on, B on")]
    [InlineData("copy step / disable / A.off A.on / enable", "A create, B create, A on, B on, A start, B start, A frame, B frame, A late, B late / A off / B off, B on / A on")]
    [InlineData("copy-hidden / add / show", "A create, B create / A create / A on, A on, B on")]
    [InlineData("copy destroy / step", "A create, B create, A on, B on, A off, B off / A end, B end")]
    [InlineData("store-B-off copy destroy / step", "A create, A on, A off / A end")]
    [InlineData("~destroy-new / step", "A create, B create, A on, B on, A off, B off, A end, B end / ")]
    [InlineData("copy move-hidden / quit", "A create, B create, A on, B on, A off, B off / A end, B end")]
    [InlineData("copy / quit", "A create, B create, A on, B on / A quit, B quit, A off, B off, A end, B end")]
    public void Hooks_run_in_order(string script, string expected)
    {
        var heard = script.Split('/', StringSplitOptions.TrimEntries).Select(part =>
        {
            foreach (var word in part.Split(' '))
                if (word[0] == '~')
                {
                    driver.Next = () => Do(word[1..]);
                    engine.Step();
                }
                else
                    Do(word);
            var calls = string.Join(", ", Calls);
            Calls.Clear();
            return calls;
        });
        Assert.Equal(expected, string.Join(" / ", heard));
    }

    [Fact]
    public void Where_there_is_one_at_a_time_the_living_one_is_found()
    {
        Official first = shown.Add<Mayor>(), second = shown.Add<Mayor>();
        first.Remove();
        Assert.Equal(second, Official.Now);
        second.Node.Destroy();
        Assert.Null(Official.Now);
    }

    private void Do(string word)
    {
        switch (word)
        {
            case "store-B-off": template.Child("B")!.Active = false; break;
            case "copy": copy = template.Instantiate(); break;
            case "copy-hidden": copy = template.Instantiate(hidden); break;
            case "show": hidden.Active = true; break;
            case "A.on" or "A.off": copy!.Active = word == "A.on"; break;
            case "B.on" or "B.off": copy!.Child("B")!.Active = word == "B.on"; break;
            case "enable" or "disable": copy!.Get<Speaker>()!.Enabled = word == "enable"; break;
            case "add": copy!.Add<Speaker>(); break;
            case "move": copy!.SetParent(shown); break;
            case "move-hidden": copy!.SetParent(hidden); break;
            case "destroy": copy!.Destroy(); break;
            case "destroy-new": template.Instantiate().Destroy(); break;
            case "step": engine.Step(); break;
            case "quit": engine.Dispose(); break;
            default: throw new ArgumentException(word);
        }
    }

    private sealed class Speaker : Component
    {
        protected override void OnCreate() => Say("create");
        protected override void OnActivated() => Say("on");
        protected override void OnDeactivated() => Say("off");
        protected override void OnStart() => Say("start");
        protected override void OnFrame() => Say("frame");
        protected override void OnLateFrame() => Say("late");
        protected override void OnDestroyed() => Say("end");
        protected override void OnAppQuit() => Say("quit");

        private void Say(string hook) => Calls.Add($"{Node.Name} {hook}");
    }

    private abstract class Official : Component
    {
        [Only] public static Official? Now { get; private set; }
    }

    private sealed class Mayor : Official;

    private sealed class Driver : Component
    {
        public Action? Next { get; set; }

        protected override void OnFrame()
        {
            Next?.Invoke();
            Next = null;
        }
    }
}
