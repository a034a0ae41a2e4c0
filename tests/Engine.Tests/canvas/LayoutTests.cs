using System.Numerics;
using Quorvex;

namespace Engine.Tests;

public sealed class LayoutTests : IDisposable
{
    private readonly CanvasTest canvas = new();
    private UiNode Root => canvas.Root;

    public void Dispose() => canvas.Dispose();

    [Theory]
    [InlineData("fill", 0, 0, 1080, 1920)]
    [InlineData("top left", 0, 1820, 200, 100)]
    [InlineData("top right", 880, 1820, 200, 100)]
    [InlineData("center", 440, 910, 200, 100)]
    [InlineData("bottom", 440, 0, 200, 100)]
    [InlineData("bottom fill", 0, 0, 1080, 100)]
    public void Words_place_a_rectangle(string at, float x, float y, float width, float height)
    {
        var node = Child(Root);
        Assert.True(node.Place(at, new(200, 100)));
        Assert.Equal(new Rect(x, y, width, height), InUnits(node));
    }

    [Fact]
    public void Margins_count_on_the_sides_that_are_filled()
    {
        var node = Child(Root);
        node.Place("top fill", new(0, 100), new(40, 9, 60, 9));
        Assert.Equal(new Rect(40, 1820, 980, 100), InUnits(node));
        node.Place("fill", default, new(10, 20, 30, 40));
        Assert.Equal(new Rect(10, 40, 1040, 1860), InUnits(node));
        Assert.False(node.Place("up", default));
    }

    [Fact]
    public void A_row_takes_the_size_of_what_it_holds_and_follows_each_change_at_once()
    {
        var row = Child(Root);
        row.Place("top left", new(float.NaN));
        row.Add<Row>().Gap = 10;
        row.Get<Row>()!.Padding = new(5, 6, 7, 8);
        var (first, second) = (Box(row, 100, 40), Box(row, 50, 60));
        Assert.Equal(new Vector2(172, 74), row.Size);
        Assert.Equal((new Rect(5, 1874, 100, 40), new Rect(115, 1854, 50, 60)), (InUnits(first), InUnits(second)));
        row.Get<Row>()!.FromRight = true;
        Assert.Equal((67, 7), (InUnits(first).X, InUnits(second).X));
        row.Get<Row>()!.FromRight = false;

        first.Size = new(200, 40);
        Assert.Equal(215, InUnits(second).X);
        first.Active = false;
        Assert.Equal((5, 62), (InUnits(second).X, row.Size.X));
        second.SetParent(Root);
        Assert.Equal(new Vector2(12, 14), row.Size);
    }

    [Fact]
    public void Room_that_is_left_goes_to_those_that_grow_to_all_or_to_the_side()
    {
        var column = Child(Root);
        column.Place("top left", new(300, 500));
        var layout = column.Add<Column>();
        var (first, second) = (Box(column, 100, 100), Box(column, 50, 100));

        layout.Align = Align.BottomRight;
        Assert.Equal((200, 1520), (InUnits(first).X, InUnits(first).Y));
        layout.Stretch = Stretch.Both;
        Assert.Equal((300, 250), (InUnits(second).Width, InUnits(second).Height));
        second.Add<LayoutSize>().Grow = 1;
        Assert.Equal((100, 400), (InUnits(first).Height, InUnits(second).Height));
    }

    [Fact]
    public void A_grid_wraps_into_rows_of_equal_cells()
    {
        var grid = Child(Root);
        grid.Place("top fill", new(float.NaN));
        grid.Add<Grid>().Gap = 20;
        for (var i = 0; i < 5; i++)
            Box(grid, 250, 100 + i);
        Assert.Equal(new Vector2(1080, 104 * 2 + 20), grid.Size);
        Assert.Equal(new Rect(0, 1692, 250, 104), InUnits((UiNode)grid.Children[4]));
    }

    /// <summary>Boxes a to e in lanes of 300: each is written with its place from the upper left, and the width it got.</summary>
    [Theory]
    [InlineData(250, Stretch.None, "a0,0,250 b0,110,250 c0,170,250 d0,210,250 e0,250,250", 270)]
    [InlineData(640, Stretch.None, "a20,0,300 b320,0,300 c320,60,300 d320,100,300 e20,110,300", 130)] // each to the shortest
    [InlineData(1080, Stretch.None, "a90,0,300 b390,0,300 c690,0,300 d690,40,300 e390,60,300", 100)]
    [InlineData(700, Stretch.Width, "a0,0,300 b300,0,400 c300,60,400 d300,100,400 e0,110,300", 130)]
    public void Lanes_are_one_column_or_as_many_as_there_is_room_for(float width, Stretch stretch, string expected, float height)
    {
        var node = Child(Root);
        node.Place("top left", new(width, float.NaN));
        var lanes = node.Add<Lanes>();
        (lanes.Lane, lanes.Most, lanes.Gap, lanes.Align, lanes.Stretch) = (300, 3, 10, Align.Top, stretch);
        UiNode[] boxes = [Box(node, 50, 100), Box(node, 50, 50), Box(node, 50, 30), Box(node, 50, 30), Box(node, 50, 20)];
        Assert.Equal(expected, string.Join(' ', boxes.Select((box, i) => $"{(char)('a' + i)}{InUnits(box).X},{1920 - InUnits(box).Y - InUnits(box).Height},{InUnits(box).Width}")));
        Assert.Equal(height, node.Size.Y);

        // A child that grows gets what its own lane has left.
        node.Size = new(width, 400);
        boxes[4].Add<LayoutSize>().Grow = 1;
        Assert.Equal(1520, InUnits(boxes[4]).Y);
    }

    [Theory]
    [InlineData(330, "a0,0 b120,0 c0,110 d0,150 e210,150", 180)]
    [InlineData(150, "a0,0 b0,110 c0,170 d0,210 e0,250", 270)]
    public void A_flow_begins_a_line_where_the_last_has_no_more_room(float width, string expected, float height)
    {
        var node = Child(Root);
        node.Place("top left", new(width, float.NaN));
        var flow = node.Add<Flow>();
        (flow.Aside, flow.Gap) = (20, 10);
        UiNode[] boxes = [Box(node, 100, 100), Box(node, 150, 50), Box(node, 330, 30), Box(node, 190, 30), Box(node, 120, 20)];
        Assert.Equal(expected, string.Join(' ', boxes.Select((box, i) => $"{(char)('a' + i)}{InUnits(box).X},{1920 - InUnits(box).Y - InUnits(box).Height}")));
        Assert.Equal(height, node.Size.Y);
    }

    [Fact]
    public void Text_decides_the_size_of_its_label_and_of_all_around_it_even_when_hidden()
    {
        var column = Child(Root);
        column.Place("top left", new(400, float.NaN));
        column.Add<Column>();
        var label = Child(column).Add<Label>();
        label.Wrap = true;
        column.Active = false;

        label.Text = "One line";
        var one = column.Size.Y;
        label.Text = "So many words that they need three lines, since the column is not wide";
        Assert.Equal(one * 3, column.Size.Y, 1f);
        label.Node.Get<LayoutSize>();
        column.Add<LayoutSize>().Height = 70;
        Assert.Equal(70, column.Size.Y);
    }

    private static UiNode Child(Node parent)
    {
        var node = new UiNode();
        node.SetParent(parent);
        return node;
    }

    private static UiNode Box(Node parent, float width, float height)
    {
        var node = Child(parent);
        node.Size = new(width, height);
        return node;
    }

    private static Rect InUnits(UiNode node)
    {
        var (box, unit) = (node.WorldRect, 1080f / 720);
        return new(MathF.Round(box.X * unit, 2), MathF.Round(box.Y * unit, 2), MathF.Round(box.Width * unit, 2), MathF.Round(box.Height * unit, 2));
    }
}
