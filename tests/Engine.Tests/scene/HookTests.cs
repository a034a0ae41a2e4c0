using Quorvex;

namespace Engine.Tests.scene;

/// <summary>Which hooks run, and when, as trees are copied, switched, moved and destroyed.</summary>
public sealed class HookTests : IDisposable
{
    private static readonly List<string> Calls = [];
    private readonly Quorvex.Engine engine = Quorvex.Engine.Headless();
    private readonly Node template = new("T");

    public HookTests()
    {
        Calls.Clear();
        template.AddToTemplate(typeof(Speaker));
        var child = new Node("C");
        child.AddToTemplate(typeof(Speaker));
        child.SetParent(template);
    }

    public void Dispose() => engine.Dispose();

    [Fact]
    public void A_copy_is_created_then_active_then_started_and_runs()
    {
        template.Instantiate();
        Assert.Equal("T create, C create, T on, C on", Take());
        engine.Step();
        Assert.Equal("T start, C start, T frame, C frame", Take());
    }

    [Fact]
    public void What_is_stored_off_is_created_at_its_first_activation()
    {
        template.Child("C")!.Active = false;
        var copy = template.Instantiate();
        engine.Step();
        Take();
        copy.Child("C")!.Active = true;
        Assert.Equal("C create, C on", Take());
        copy.Child("C")!.Active = false;
        copy.Child("C")!.Active = true;
        Assert.Equal("C off, C on", Take());
    }

    [Fact]
    public void Below_a_hidden_parent_a_copy_is_created_but_rests()
    {
        var parent = new Node("P") { Active = false };
        parent.SetParent(null);
        template.Instantiate(parent);
        engine.Step();
        Assert.Equal("T create, C create", Take());
        parent.Active = true;
        Assert.Equal("T on, C on", Take());
    }

    [Fact]
    public void Destroying_hides_at_once_and_ends_after_the_frame()
    {
        var copy = template.Instantiate();
        engine.Step();
        Take();
        var child = copy.Child("C");
        copy.Destroy();
        Assert.Equal("T off, C off", Take());
        Assert.True(child!.IsDestroyed);
        Assert.Null(Scene.Find("T"));
        Assert.Null(copy.Live());
        engine.Step();
        Assert.Equal("T end, C end", Take());
    }

    [Fact]
    public void References_inside_a_copy_point_into_the_copy()
    {
        var speaker = template.Get<Speaker>()!;
        (speaker.Inner, speaker.Outer, speaker.Rows) = (template.Child("C"), new Node("elsewhere"), [template.Child("C")!]);
        var copy = speaker.Instantiate();
        Assert.Same(copy.Node.Child("C"), copy.Inner);
        Assert.Same(speaker.Outer, copy.Outer);
        Assert.Same(copy.Inner, Assert.Single(copy.Rows));
        Assert.NotSame(speaker.Rows, copy.Rows);
    }

    private static string Take()
    {
        var text = string.Join(", ", Calls);
        Calls.Clear();
        return text;
    }

    private sealed class Speaker : Component
    {
        [Slot(Optional = true)] public Node? Inner, Outer;
        [Slot] public List<Node> Rows = [];

        protected override void OnCreate() => Say("create");
        protected override void OnActivated() => Say("on");
        protected override void OnDeactivated() => Say("off");
        protected override void OnStart() => Say("start");
        protected override void OnFrame() => Say("frame");
        protected override void OnDestroyed() => Say("end");

        private void Say(string hook) => Calls.Add($"{Node.Name} {hook}");
    }
}
