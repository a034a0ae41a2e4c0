using System.Numerics;
using Quorvex;

namespace Engine.Tests;

public sealed class ScrollViewTests
{
    // 20 rows of 100 in a view of 500.
    private static readonly string List = "<scroll name='View' size='400x500'><column name='Rows'>" +
        string.Concat(Enumerable.Range(0, 20).Select(i => $"<touch name='Row{i}' size='400x100'/>")) + "</column></scroll>";

    [Fact]
    public void Content_follows_the_finger_glides_on_and_rests_within_its_ends()
    {
        using var screen = new Screen(List);
        var (view, middle) = (screen.Get<ScrollView>("View"), screen.Middle("View"));
        Assert.Equal(1, view.Position);

        // Held still before it is let go: no gliding.
        screen.Engine.Input.Pointer = middle;
        screen.Engine.Input.IsDown = true;
        screen.Engine.Step();
        screen.Engine.Input.Pointer = middle + new Vector2(30, 150);
        Steps(screen, 60);
        screen.Engine.Input.IsDown = false;
        Steps(screen, 60);
        Assert.Equal(1 - 150 / 1500f, view.Position, 0.001f);

        screen.Engine.Drag(middle, middle + new Vector2(0, 150), 0.1);
        var atRelease = view.Position;
        Steps(screen, 30);
        Assert.InRange(view.Position, 0, atRelease - 0.1f);

        // Beyond the top it gives way less and less, and comes back.
        screen.Engine.Drag(middle, middle - new Vector2(0, 900), 0.1);
        screen.Engine.Drag(middle, middle - new Vector2(0, 900), 0.1);
        Assert.InRange(view.Position, 1.01f, 1.3f);
        Steps(screen, 90);
        Assert.Equal(1, view.Position);
    }

    [Theory]
    [InlineData(400, 300, 0)] // beside what is scrolled it stays in view
    [InlineData(400, 1600, -100)] // as far as its lane reaches
    [InlineData(200, 300, -300)] // above it, it goes along
    public void What_is_pinned_stays_in_view(float width, float offset, float expected)
    {
        using var screen = new Screen($"<scroll name='View' size='{width}x500'><lanes lane='200' at='top fill'>" +
            "<ui class='Pinned'><add class='LayoutSize' grow='1'/><touch name='Deck' size='200x600'/></ui><touch size='200x2000'/></lanes></scroll>");
        var view = screen.Get<ScrollView>("View");
        var range = (width == 400 ? 2000 : 2600) - 500f;
        view.Position = 1 - MathF.Min(offset, range) / range;
        Steps(screen, 2);
        Assert.Equal(expected, ((UiNode)screen.Find("View")).WorldRect.Top - ((UiNode)screen.Find("Deck")).WorldRect.Top, 0.01f);
    }

    [Theory]
    [InlineData("Row3", 0, 0)] // in view already
    [InlineData("Row7", 0, 300)]
    [InlineData("Row7", 20, 320)]
    [InlineData("Row19", 20, 1500)]
    public void Show_moves_as_little_as_it_must(string row, float margin, float expected)
    {
        using var screen = new Screen(List);
        var view = screen.Get<ScrollView>("View");
        view.Show((UiNode)screen.Find(row), new(0, margin));
        Assert.Equal(expected, (1 - view.Position) * 1500, 0.01f);
        view.Position = 1;
        view.Show((UiNode)screen.Find(row), new(0, margin), 0.15f);
        Assert.Equal(expected > 0, view.IsAnimating);
        screen.Engine.Until(() => !view.IsAnimating, 1);
        Assert.Equal(expected, (1 - view.Position) * 1500, 0.01f);
    }

    [Fact]
    public void Align_brings_a_point_of_a_row_to_a_point_of_the_view()
    {
        using var screen = new Screen(List);
        var view = screen.Get<ScrollView>("View");
        var changes = 0;
        view.Changed.Add(() => changes++);
        view.Align((UiNode)screen.Find("Row10"), new(0.5f), new(0.5f));
        Assert.Equal(screen.Middle("View"), screen.Middle("Row10"));
        view.Align((UiNode)screen.Find("Row0"), new(0.5f), new(0.5f));
        Assert.Equal(1, view.Position);
        screen.Engine.Wheel(screen.Middle("View"), -1);
        Steps(screen, 60);
        Assert.Equal(0.9f, view.Position, 0.001f);
        Assert.InRange(changes, 2, 60);
        var before = changes;
        Steps(screen, 5);
        Assert.Equal(before, changes);
    }

    [Theory]
    [InlineData(3000, true)]
    [InlineData(100, false)]
    public void The_wheel_over_a_strip_moves_the_page_if_that_can_move(int length, bool movesPage)
    {
        using var screen = new Screen($"""
            <scroll name='Page' at='fill'><column at='top fill'>
              <scroll name='Strip' horizontal='true' vertical='false' size='400x200'><ui at='left' size='2000x200'/></scroll><ui size='400x{length}'/>
            </column></scroll>
            """);
        screen.Engine.Wheel(screen.Middle("Strip"), -1);
        Steps(screen, 60);
        Assert.Equal((movesPage, !movesPage), (screen.Get<ScrollView>("Page").Position < 1, screen.Get<ScrollView>("Strip").Across > 0));
    }

    [Theory]
    [InlineData(-200, 20, 1, 1)]
    [InlineData(20, 200, 0, 0.86667f)]
    public void A_drag_goes_to_the_view_that_moves_that_way(float x, float y, int page, float position)
    {
        using var screen = new Screen($"<pager name='Pages' size='400x500'>{List}<ui name='Other' at='fill'/></pager>");
        var middle = screen.Middle("View");
        screen.Engine.Input.Pointer = middle;
        screen.Engine.Input.IsDown = true;
        screen.Engine.Step();
        screen.Engine.Input.Pointer = middle + new Vector2(x, y);
        Steps(screen, 60);
        Assert.Equal(position, screen.Get<ScrollView>("View").Position, 0.0001f);
        screen.Engine.Input.Pointer += new Vector2(x, 0) / 10;
        Steps(screen, 60);
        screen.Engine.Input.IsDown = false;
        Steps(screen, 60);
        Assert.Equal(page, screen.Get<Pager>("Pages").Current);
    }

    [Fact]
    public void A_tap_that_stops_a_gliding_list_clicks_nothing()
    {
        using var screen = new Screen("<scroll name='View' size='400x500'><touch name='Row' class='Item' size='400x9000'/></scroll>");
        var (view, middle) = (screen.Get<ScrollView>("View"), screen.Middle("View"));
        screen.Engine.Drag(middle, middle + new Vector2(0, 150), 0.1);
        Steps(screen, 5);
        Screen.Heard.Clear();
        screen.Engine.Tap(middle);
        var place = view.Position;
        Steps(screen, 5);
        Assert.Equal(place, view.Position);
        screen.Engine.Tap(middle);
        Assert.Equal(["Row down", "Row up", "Row down", "Row up", "Row click"], Screen.Heard);
    }

    [Fact]
    public void Rows_fade_towards_an_edge_beyond_which_the_list_goes_on()
    {
        using var screen = new Screen("<scroll name='View' size='400x500'><button look='button' size='400x900'/></scroll>");
        var view = new CanvasView(new RasterCache(static (_, _, _) => { }));
        var box = ((UiNode)screen.Find("View")).WorldRect;
        Assert.Equal((255, 0), (Strength(box.Top), Strength(box.Y)));
        screen.Get<ScrollView>("View").Position = 0;
        Assert.Equal((0, 255), (Strength(box.Top), Strength(box.Y)));

        int Strength(float edge)
        {
            var found = view.Collect().Vertices.ToArray().Where(corner => corner.X >= box.X && corner.X <= box.Right);
            return (int)(found.MinBy(corner => Math.Abs(corner.Y - edge)).Colour >> 24);
        }
    }

    private static void Steps(Screen screen, int count)
    {
        for (var i = 0; i < count; i++)
            screen.Engine.Step();
    }
}
