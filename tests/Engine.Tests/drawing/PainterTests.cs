using System.Numerics;
using Quorvex;
using SkiaSharp;

namespace Engine.Tests;

public class PainterTests
{
    private readonly HouseArt house = new();
    private readonly DrawList list = new();

    [Theory]
    [InlineData(12)]
    [InlineData(40)]
    [InlineData(41)]
    [InlineData(300)]
    public void Panels_cover_their_box_without_gaps_at_any_width(float width)
    {
        Draw(new RasterCache((_, _, _) => { }), painter => painter.Draw(house.Art.Sprite("panels/bar")!, new Rect(10, 20, width, 30), Color.White));

        var edges = new List<(float From, float To)>();
        for (var i = 0; i < list.Quads; i++)
            edges.Add((list.Vertices[i * 4].X, list.Vertices[i * 4 + 1].X));
        Assert.Equal((9, 11 + width), (edges[0].From, edges[^1].To)); // with the clear rim
        Assert.All(edges.Zip(edges.Skip(1)), pair => Assert.Equal(pair.First.To, pair.Second.From));
    }

    [Fact]
    public void Old_pictures_make_room_for_new_ones()
    {
        var uploads = 0;
        var cache = new RasterCache((_, _, _) => uploads++, mostArt: 1);
        var (town, trophy) = (house.Art.Sprite("scenes/wallpaper")!, house.Art.Sprite("icons/trophy")!);
        void Frame(Sprite sprite, float size)
        {
            for (var rest = 0; rest < RasterCache.UsedFrames; rest++)
                cache.NextFrame();
            Draw(cache, painter => painter.Draw(sprite, new Rect(0, 0, size, size), Color.White));
        }

        Frame(town, 1800);
        Frame(town, 1800);
        Assert.Equal(1, uploads);
        Frame(trophy, 900); // the town is not in sight
        Assert.Equal(2, uploads);
        Assert.Equal(1, list.Quads);
        Frame(town, 1800);
        Assert.Equal(3, uploads);
    }

    [Fact]
    public void Pictures_of_one_frame_never_push_each_other_out()
    {
        var cache = new RasterCache((_, _, _) => { }, mostArt: 1);
        Draw(cache, painter =>
        {
            painter.Draw(house.Art.Sprite("scenes/wallpaper")!, new Rect(0, 0, 1800, 1800), Color.White);
            painter.Draw(house.Art.Sprite("icons/trophy")!, new Rect(0, 0, 900, 900), Color.White);
        });
        Assert.Equal(2, list.Quads);
        Assert.All(list.Batches.ToArray(), batch => Assert.False(batch.Texture.IsDestroyed));
    }

    [Fact]
    public void Small_pictures_share_a_page_and_large_ones_take_no_more_than_they_need()
    {
        var cache = new RasterCache((_, _, _) => { });
        Draw(cache, painter =>
        {
            for (var size = 20; size < 60; size++)
                painter.Draw(house.Art.Sprite("icons/trophy")!, new Rect(0, 0, size, size), Color.White);
            painter.Draw(house.Art.Sprite("icons/trophy")!, new Rect(0, 0, 900, 900), Color.White);
        });
        var textures = list.Batches.ToArray().Select(batch => batch.Texture).Distinct().ToArray();
        Assert.Equal(2, textures.Length);
        Assert.InRange(textures.Min(texture => texture.Width * texture.Height), 1, 920 * 920);
    }

    [Fact]
    public void In_a_wide_box_a_scene_keeps_its_shape_between_its_mirror_images()
    {
        var cache = new RasterCache((_, _, _) => { });
        Draw(cache, painter => painter.DrawMirrored((DrawnSprite)house.Art.Sprite("scenes/wallpaper")!, new Rect(0, 0, 1000, 960), Color.White));
        var corners = list.Vertices.ToArray().Take(list.Quads * 4).Chunk(4).OrderBy(quad => quad[0].X).ToArray();
        Assert.Equal([-310, 230, 770], corners.Select(quad => quad[0].X));
        Assert.All(corners, quad => Assert.Equal(540, quad[1].X - quad[0].X));
        Assert.Equal([-1, 1, -1], corners.Select(quad => MathF.Sign(quad[1].U - quad[0].U)));
        Assert.All(list.Batches.ToArray(), batch => Assert.Equal(new Rect(0, 0, 1000, 960), batch.Clip)); // beside it lie other pages
    }

    [Fact]
    public void Quads_share_a_batch_unless_something_between_them_would_be_covered()
    {
        var (art, text) = (new Texture(9, 9), new Texture(9, 9));
        list.Clear(new Rect(0, 0, 100, 100));
        void Add(Texture texture, float x) => list.Add(texture, Matrix3x2.Identity, new Rect(x, 0, 10, 10), new Rect(0, 0, 9, 9), ~0u);
        Add(art, 0);
        Add(text, 2);
        Add(art, 50); // beside the text: drawn with the first
        Add(art, 5); // over the text
        Add(text, 52); // over the second picture, whose batch comes before
        list.Finish();

        Assert.Equal([(art, 2), (text, 2), (art, 1)], list.Batches.ToArray().Select(batch => (batch.Texture, batch.Count)));
        Assert.Equal([0, 50, 2, 52, 5], Enumerable.Range(0, 5).Select(i => list.Vertices[i * 4].X));
    }

    private void Draw(RasterCache cache, Action<Painter> draw)
    {
        var painter = new Painter(list, cache);
        cache.NextFrame();
        do
        {
            list.Clear(new Rect(0, 0, 2000, 2000));
            painter.Enter(Matrix3x2.Identity, 1, 1);
            draw(painter);
        }
        while (cache.Bake());
        list.Finish();
    }
}
