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
