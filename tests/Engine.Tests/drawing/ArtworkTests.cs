using Quorvex;
using SkiaSharp;

namespace Engine.Tests;

public class ArtworkTests
{
    [Fact]
    public void Every_drawing_paints_something()
    {
        var house = new HouseArt();
        var empty = new List<string>();
        foreach (var file in Directory.EnumerateFiles(HouseArt.Folder, "*.svg", SearchOption.AllDirectories))
        {
            var name = Path.GetRelativePath(HouseArt.Folder, file)[..^4].Replace('\\', '/');
            using var bitmap = new SKBitmap(64, 64);
            using var canvas = new SKCanvas(bitmap);
            var sprite = (DrawnSprite)house.Art.Sprite(name)!;
            canvas.Scale(64 / sprite.Size.X, 64 / sprite.Size.Y);
            sprite.Paint(canvas, new SKSize(sprite.Size.X, sprite.Size.Y));
            if (!bitmap.Pixels.Any(pixel => pixel.Alpha > 10))
                empty.Add(name);
        }
        Assert.Empty(house.Warnings);
        Assert.Empty(empty);
    }

    [Theory]
    [InlineData("button green", "panels/button.green", "panels/button.disabled", "white")]
    [InlineData("label gain", null, null, "gain")]
    [InlineData("button pale", null, null, "white")]
    public void A_looks_second_word_picks_paint_or_colour(string name, string? sprite, string? disabled, string colour)
    {
        var look = new HouseArt().Theme.Look(name);
        Assert.Equal((sprite, disabled, colour), (look.Sprite, look.Disabled, look.Colour));
    }

    [Theory]
    [InlineData(10, "ggg")]
    [InlineData(30, "rgb")]
    [InlineData(60, "ggg")] // its top and foot are cut off, and of its sides nothing
    public void A_sliced_drawing_is_cut_where_others_are_stretched(int width, string expected)
    {
        const string Flag = """
            <svg viewBox="-15 0 30 10" preserveAspectRatio="xMidYMid slice">
              <rect fill="#FF0000" x="-15" width="10" height="10"/><rect fill="#00FF00" x="-5" width="10" height="10"/><rect fill="#0000FF" x="5" width="10" height="10"/>
            </svg>
            """;
        using var bitmap = new SKBitmap(width, 10);
        using var canvas = new SKCanvas(bitmap);
        ((DrawnSprite)new Artwork(new Theme(), _ => Text(Flag), _ => { }).Sprite("flag")!).Paint(canvas, new SKSize(width, 10));
        var middle = width / 2;
        int[] places = width == 30 ? [5, 15, 25] : [middle - 4, middle, middle + 4];
        Assert.Equal(expected, string.Concat(places.Select(x => bitmap.GetPixel(x, 5) switch { { Red: 255 } => 'r', { Green: 255 } => 'g', _ => 'b' })));
    }

    [Fact]
    public void Missing_and_damaged_drawings_are_reported_once_and_leave_a_mark()
    {
        var warnings = new List<string>();
        var art = new Artwork(new Theme(), name => name == "odd" ? Text("<svg viewBox='0 0 9 9'>\n<use href='#gone'/></svg>") : null, warnings.Add);
        using var bitmap = new SKBitmap(9, 9);
        using var canvas = new SKCanvas(bitmap);

        Assert.Null(art.Sprite("gone"));
        Assert.Null(art.Sprite("gone"));
        Assert.Null(art.Sprite("gone.other-paint"));
        ((DrawnSprite)art.Sprite("odd")!).Paint(canvas, new SKSize(9, 9));
        Assert.Equal(255, bitmap.GetPixel(4, 2).Alpha);

        Assert.Equal(["there is no drawing \"gone\"", "there is no paint \"other-paint\" for \"gone\"", "the drawing \"odd\" is damaged: there is no \"gone\" to use here Line 2, position 2."], warnings);
    }

    private static MemoryStream Text(string text) => new(System.Text.Encoding.UTF8.GetBytes(text));
}
