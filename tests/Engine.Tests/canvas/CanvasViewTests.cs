using Quorvex;

namespace Engine.Tests;

public sealed class CanvasViewTests : IDisposable
{
    private readonly CanvasTest canvas = new();
    private UiNode Root => canvas.Root;
    private readonly CanvasView view;
    private int baked;

    public CanvasViewTests() => view = new(new RasterCache((_, _, _) => baked++));

    public void Dispose() => canvas.Dispose();

    [Fact]
    public void The_topmost_graphic_that_takes_taps_is_hit()
    {
        var back = Picture(Root, "back", "fill");
        var front = Picture(Root, "front", "bottom fill");
        string Hit(float x, float y) => CanvasView.Hit(new(x, y))?.Node.Name ?? "none";
        Assert.Equal(("front", "back", "none"), (Hit(9, 30), Hit(9, 300), Hit(-5, 30)));

        front.Get<Image>()!.Raycast = false;
        Assert.Equal("back", Hit(9, 30));
        front.Get<Image>()!.Raycast = true;
        front.Add<Group>().Blocks = false;
        Assert.Equal("back", Hit(9, 30));
        front.Get<Group>()!.Enabled = false;
        back.Active = false;
        Assert.Equal(("front", "none"), (Hit(9, 30), Hit(9, 300)));

        var inside = Picture(front, "inside", "top");
        inside.Position = new(0, 500, 0);
        Assert.Equal("inside", Hit(360, 340));
        front.Add<Clip>();
        Assert.Equal("none", Hit(360, 340));
    }

    [Fact]
    public void Higher_canvases_lie_in_front_and_what_has_none_is_not_there()
    {
        var other = new UiNode { Name = "other" };
        Picture(Root, "low", "fill");
        other.SetParent(null);
        Picture(other, "high", "fill");
        Assert.Equal("low", CanvasView.Hit(new(9, 9))?.Node.Name);
        other.Add<Canvas>().Order = 1;
        Assert.Equal("high", CanvasView.Hit(new(9, 9))?.Node.Name);
        other.Get<Canvas>()!.Order = -1;
        Assert.Equal("low", CanvasView.Hit(new(9, 9))?.Node.Name);
    }

    [Fact]
    public void What_was_painted_ahead_costs_the_frame_nothing_in_which_it_appears()
    {
        var box = Picture(Root, "box", "bottom fill");
        Picture(box, "child", "top").Active = box.Active = false;
        view.Expect(box, Root.Get<Canvas>()!.Scale);
        Assert.True(SpinWait.SpinUntil(() => view.Collect().Quads == 0 && baked == 1, TimeSpan.FromSeconds(10)));
        box.Active = box.Children[0].Active = true;
        Assert.Equal((6, 1), (view.Collect().Quads, baked));
    }

    [Fact]
    public void A_page_beside_the_window_is_painted_before_one_turns_to_it()
    {
        var page = new UiNode();
        page.Place("fill", default);
        page.SetParent(Root);
        page.Add<Clip>();
        Picture(page, "child", "top");
        page.Position = new(2000, 0, 0);
        Assert.True(view.IsPainted());
        Assert.True(SpinWait.SpinUntil(() => view.Collect().Quads == 0 && baked == 1, TimeSpan.FromSeconds(10)));
        page.Position = default;
        Assert.Equal((3, 1), (view.Collect().Quads, baked));
    }

    [Fact]
    public void Whoever_can_wait_learns_when_all_pictures_are_painted()
    {
        Picture(Root, "box", "bottom fill");
        Assert.False(view.IsPainted());
        Assert.True(SpinWait.SpinUntil(view.IsPainted, TimeSpan.FromSeconds(10)));
        Assert.Equal((3, 1), (view.Collect().Quads, baked));
    }

    [Fact]
    public void Faded_and_clipped_graphics_are_left_out()
    {
        var box = Picture(Root, "box", "bottom fill");
        var child = Picture(box, "child", "top");
        Assert.Equal(6, view.Collect().Quads); // a panel is drawn in three pieces
        child.Position = new(0, 500, 0);
        box.Add<Clip>();
        Assert.Equal(3, view.Collect().Quads);
        box.Add<Group>().Alpha = 0;
        Assert.Equal(0, view.Collect().Quads);
    }

    [Fact]
    public void Counting_numbers_and_growing_pictures_are_not_baked_anew_in_each_frame()
    {
        var node = Picture(Root, "", "center");
        node.Add<Label>().Look = "number";
        int Frames(Action<int> change)
        {
            for (var i = 0; i < 5; i++)
                Frame(i);
            baked = 0;
            for (var i = 5; i < 30; i++)
                Frame(i);
            return baked;

            void Frame(int i)
            {
                change(i);
                view.Collect();
            }
        }
        Assert.InRange(Frames(i => node.Get<Label>()!.Text = $"{1234 + i}"), 0, 20); // the digits that were missing
        node.Get<Label>()!.Text = "Town";
        Assert.Equal(0, Frames(i => node.LocalScale = new(0.9f + i * 0.01f)));
        view.Collect();
        view.Collect();
        Assert.InRange(baked, 1, 2); // sharp again once it rests
        var other = Picture(Root, "", "top").Add<Label>();
        Assert.Equal(25, Frames(i => (node.LocalScale, other.Text) = (new(0.9f + i * 0.01f), $"New {(char)('a' + i)}"))); // only what is new
    }

    [Fact]
    public void A_frame_in_which_nothing_changes_allocates_nothing()
    {
        for (var i = 0; i < 20; i++)
        {
            Picture(Root, "", "bottom fill");
            var label = Picture(Root, "", "top").Add<Label>();
            label.Text = $"Level {i}";
        }
        for (var i = 0; i < 40; i++)
            view.Collect();
        Assert.Equal(0, Allocations.Of(() => view.Collect()));
    }

    private static UiNode Picture(Node parent, string name, string at)
    {
        var node = new UiNode { Name = name };
        node.SetParent(parent);
        node.Place(at, new(200, 120));
        node.Add<Image>().Sprite = Assets.Art.Sprite("panels/night");
        return node;
    }
}
