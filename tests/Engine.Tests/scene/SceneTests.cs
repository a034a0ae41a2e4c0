/*
 * Checks how nodes, components and scenes behave when they are destroyed, copied, moved, searched
 * or unloaded. A test builds its nodes on a headless engine, mostly with Shown, acts on them, and
 * steps the engine where the effect belongs to a frame. The small components at the end log or
 * count what their hooks and tasks did, so order can be asserted too. Owner.Instance is static and
 * so outlives a single test.
 */
using System.Collections;
using System.Numerics;
using Quorvex;

namespace Engine.Tests;

/// <summary>What destroyed and copied objects look like to those who hold on to them.</summary>
public sealed class SceneTests : IDisposable
{
    private readonly Quorvex.Engine engine = Quorvex.Engine.Headless();

    public void Dispose() => engine.Dispose();

    /// <summary>
    /// The task waits at its first yield until the step resumes it and it destroys the parent of
    /// its own node. It still runs on to the next yield; only then is it dropped and its finally
    /// block run.
    /// </summary>
    [Fact]
    public void A_destroyed_tree_is_gone_at_once_and_its_statics_after_the_frame()
    {
        var window = Shown("Window");
        var row = Shown("Row", window);
        var owner = row.Add<Owner>();
        var timer = owner.Call(1, () => { });
        owner.StartTask(owner.DestroyWindow());
        engine.Step();

        Assert.Equal(["step ends", "freed"], owner.Log);
        Assert.Equal((true, true, "Row"), (window.IsDestroyed, row.IsDestroyed, row.Name));
        Assert.Null(row.Live());
        Assert.Null(Scene.Find("Row"));
        Assert.False(timer.IsPending);
        // Switching on or moving a destroyed node must throw nothing and change nothing, so Other
        // stays without children.
        window.Active = true;
        window.SetParent(Shown("Other"));
        Assert.Equal((false, 0), (window.Active, Scene.Find("Other")!.Children.Count));
        Assert.Null(Owner.Instance);
        Assert.False(owner.StartTask(owner.DestroyWindow()).IsRunning);
    }

    /// <summary>
    /// If a removal shifted the list under the running loop, component 1 would be passed over, and
    /// component 2 would find one call instead of two and stay. The three entries and the empty
    /// node rule that out.
    /// </summary>
    [Fact]
    public void What_hooks_destroy_while_they_run_does_not_stop_the_others()
    {
        // The node is off at first so that Number and Calls are set before OnActivated reads them.
        var node = new Node("Node") { Active = false };
        node.SetParent(null);
        var calls = new List<string>();
        for (var i = 0; i < 3; i++)
        {
            var one = node.Add<Once>();
            (one.Number, one.Calls) = (i, calls);
        }
        node.Active = true;
        Assert.Equal(["0", "1", "2"], calls);
        Assert.Empty(node.Components);
    }

    /// <summary>
    /// Raising gives the copy 7 + 3 = 10: the bound call is carried over and aimed at the copy. The
    /// lambda is not, or the source would end at 100. Untold has no Slot and stays 0.
    /// </summary>
    [Fact]
    public void A_copy_has_the_present_values_and_refers_to_its_own_parts()
    {
        var (source, outside) = (Shown("Card"), Shown("Outside"));
        var part = Shown("Part", source);
        part.LocalPosition = new(1, 2, 3);
        var card = source.Add<Card>();
        (card.m_Part, card.m_Outside, card.m_Level, card.Untold) = (part, outside, 7, 7);
        card.m_Rows.Add(new Row { m_Node = part, m_Text = "first" });
        card.Clicked.Bind(card, typeof(Card).GetMethod(nameof(Card.Raise))!, 3, hasArgument: true);
        card.Clicked.Add(() => card.m_Level = 100);

        var copy = card.Instantiate();
        copy.m_Rows[0].m_Text = "other";
        copy.Clicked.Raise();

        Assert.Same(copy.Node.Child("Part"), copy.m_Part);
        Assert.Same(copy.m_Part, copy.m_Rows[0].m_Node);
        Assert.Same(outside, copy.m_Outside);
        Assert.Equal((7, 10, 0), (card.m_Level, copy.m_Level, copy.Untold));
        Assert.Equal("first", card.m_Rows[0].m_Text);
        Assert.Equal(new Vector3(1, 2, 3), copy.m_Part!.LocalPosition);
        Assert.NotEqual(part.Id, copy.m_Part.Id);
    }

    [Fact]
    public void What_code_adds_to_a_template_comes_to_life_in_the_copy()
    {
        var template = new Node("Bare");
        template.BeTemplate();
        template.Add<Owner>();
        Assert.Null(Owner.Instance);
        var copy = template.Instantiate();
        Assert.Same(copy.Get<Owner>(), Owner.Instance);
    }

    [Fact]
    public void Moving_keeps_the_place_in_the_world_or_the_own_values()
    {
        // The card lies 4 along Z from the table. Turned back by 90 degrees about Y that is -4
        // along X, and halved by the table's scale it is -2.
        var table = Shown("Table");
        (table.LocalPosition, table.LocalEulerAngles, table.LocalScale) = (new(10, 0, 0), new(0, 90, 0), new(2));
        var card = Shown("Card");
        card.LocalPosition = new(10, 0, 4);
        card.SetParent(table, keepWorld: true);
        AssertNear(new(10, 0, 4), card.WorldPosition);
        AssertNear(new(-2, 0, 0), card.LocalPosition);
        AssertNear(Vector3.UnitZ, card.Forward);
        AssertNear(Vector3.One, card.WorldScale);

        // Without keepWorld the local values stay, so the old offset of -2 now counts from the
        // world's origin.
        card.SetParent(null);
        AssertNear(new(-2, 0, 0), card.WorldPosition);
        card.LookAt(new(-2, 5, 0));
        AssertNear(Vector3.UnitY, card.Forward);
    }

    [Fact]
    public void Neighbours_are_named_by_where_they_end_up()
    {
        var list = Shown("List");
        var (a, b, c) = (Shown("a", list), Shown("b", list), Shown("c", list));
        string Order() => string.Concat(list.Children.Select(child => child.Name));
        // Positions count after the moved node has left its old place: c at 0 put after b lands at
        // 2, not 3, and a set to index 1 stands behind b.
        c.PlaceBefore(a);
        Assert.Equal("cab", Order());
        c.PlaceAfter(b);
        Assert.Equal("abc", Order());
        a.Index = 1;
        Assert.Equal("bac", Order());
        Shown("d").PlaceAfter(b);
        Assert.Equal("bdac", Order());

        list.LocalPosition = new(5, 0, 0);
        // The guest comes from another parent and keeps its place in the world: 7 in all, so 2
        // under the list at 5. Kept local values would give 12.
        var guest = Shown("e", Shown("Other"));
        guest.LocalPosition = new(7, 0, 0);
        guest.PlaceBefore(b);
        Assert.Equal(("ebdac", 7), (Order(), guest.WorldPosition.X));
    }

    [Fact]
    public void Trees_are_searched_and_changed_as_a_whole()
    {
        var tower = Shown("Tower");
        var flag = Shown("Red flag", Shown("Roof", tower));
        tower.SetLayer(3);
        tower.SwitchAll(false);
        Assert.Equal((3, false, false), (flag.Layer, flag.Active, tower.Active));
        // GetBelow begins with the node itself, and nodes that are off are found as well. A name
        // has to match in full unless isPart is set.
        Assert.Same(flag, tower.GetBelow("flag", isPart: true));
        Assert.Null(tower.GetBelow("flag"));
        Assert.Same(tower, tower.GetBelow("Tower"));
        Assert.Same(tower, flag.GetAbove("Tow", isPart: true));
        Assert.Null(flag.GetAbove("Tow"));
    }

    [Fact]
    public void A_scene_ends_with_the_frame_and_what_was_kept_stays()
    {
        Scene.Active = Scene.Create("Lobby");
        var (left, kept) = (Shown("Left"), Shown("Kept"));
        // Keep is called on the child, yet its root outlives the scene, and with it the task that
        // waits for the unload.
        Shown("Part", kept).Keep();
        var waiter = kept.Add<Owner>();
        var task = waiter.StartTask(Scene.Active!.Unload());
        Assert.False(left.IsDestroyed);
        engine.Step();
        engine.Step();
        Assert.Equal((true, false, false), (left.IsDestroyed, kept.IsDestroyed, task.IsRunning));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_hooks_make_while_a_scene_ends_goes_with_it(bool isQuitting)
    {
        Scene.Active = Scene.Create("Battle");
        var unit = Shown("Unit").Add<Splitting>();
        if (isQuitting)
            engine.Dispose();
        else
        {
            Scene.Active!.Unload();
            engine.Step();
        }
        // The node made by the hook goes with the scene, but its own hook has made no further one;
        // otherwise the chain would grow while it is torn down.
        Assert.Equal((true, false), (unit.Made!.IsDestroyed, unit.Made.Get<Splitting>()!.Made is not null));
    }

    [Fact]
    public void A_frame_in_which_nothing_changes_allocates_nothing()
    {
        for (var i = 0; i < 100; i++)
            Shown("Node").Add<Owner>();
        // These frames come first so that allocations made only once, at the start, are over
        // before counting begins.
        for (var i = 0; i < 10; i++)
            engine.Step();
        Assert.Equal(0, Allocations.Of(() =>
        {
            for (var i = 0; i < 100; i++)
                engine.Step();
        }));
    }

    private static Node Shown(string name, Node? parent = null)
    {
        var node = new Node(name);
        node.SetParent(parent);
        return node;
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-4f, $"expected {expected}, got {actual}");

    private sealed class Owner : Component
    {
        public static Owner? Instance { get; private set; }
        public List<string> Log { get; } = [];

        public IEnumerator DestroyWindow()
        {
            try
            {
                yield return null;
                Node.Parent!.Destroy();
                Log.Add("step ends");
                yield return null;
                Log.Add("never");
            }
            finally
            {
                Log.Add("freed");
            }
        }

        protected override void OnCreate() => Instance = this;
        protected override void OnFrame() { }

        protected override void OnDestroyed()
        {
            // A newer owner may have taken the static meanwhile; an older one must not clear it.
            if (Instance == this)
                Instance = null;
        }
    }

    private sealed class Splitting : Component
    {
        private int depth;

        public Node? Made { get; private set; }

        protected override void OnDeactivated()
        {
            // The limit ends the chain even if the hook of a made node does run.
            if (depth == 5)
                return;
            Made = Shown("Part");
            Made.Add<Splitting>().depth = depth + 1;
        }
    }

    private sealed class Once : Component
    {
        public int Number { get; set; }
        public List<string> Calls { get; set; } = [];

        protected override void OnActivated()
        {
            if (Calls.Count != Number)
                return;
            Calls.Add($"{Number}");
            Remove();
        }
    }

    private sealed class Card : Component
    {
        [Slot] public Node? m_Part, m_Outside;
        [Slot] public List<Row> m_Rows = [];
        [Slot] public int m_Level;

        public int Untold { get; set; }
        public Signal Clicked { get; } = new();

        public void Raise(int by) => m_Level += by;
    }

    private sealed class Row
    {
        public Node? m_Node;
        public string m_Text = "";
    }
}
