/*
 * Draws small canvases with the real graphics card and reads single pixels back. A test builds
 * nodes below the root of its CanvasTest, then Take has the running engine write a picture and
 * loads it as a Texture. Without a display the tests are skipped, except on Windows.
 */
using Quorvex;

namespace Engine.Tests;

/// <summary>What the graphics card makes of a canvas.</summary>
public sealed class PictureTests : IDisposable
{
    private readonly CanvasTest canvas = new();

    public void Dispose() => canvas.Dispose();

    [Fact]
    public void Pictures_show_colours_clips_fades_and_grey()
    {
        Assert.SkipUnless(OperatingSystem.IsWindows() || !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY")), "needs a display");
        var orange = new Texture(1, 1) { [0, 0] = new(1, 0.5f, 0) };
        Square("plain", 0);
        Square("half", 1).Add<Group>().Alpha = 0.5f;
        Square("grey", 2).Add<Grey>();
        var clip = Square("clip", 3);
        // The clip's own image is off, so what shows there comes from its child.
        clip.Get<RawImage>()!.Enabled = false;
        clip.Add<Clip>();
        var inside = Square("inside", 0, clip);
        inside.Position = new(50, 0, 0);

        var picture = Take();
        Assert.Equal("#FF8000", picture[30, 30].ToString());
        // Half of the orange's 1 and half of the background's red, 0x15 / 255 = 0.08, make 0.54.
        Assert.Equal(0.54f, picture[100, 30].R, 0.02f); // over the window's own colour
        Assert.Equal("#8D8998", picture[170, 30].ToString());
        // The points fit a scale of about two thirds of a pixel a unit: the clip then spans 200 to
        // 267 and its child 233 to 300, so 280 would be orange if the clip did not cut it.
        Assert.Equal(("#150D36", "#FF8000", "#150D36"), ($"{picture[210, 30]}", $"{picture[250, 30]}", $"{picture[280, 30]}"));

        UiNode Square(string name, int column, UiNode? parent = null)
        {
            var node = new UiNode { Name = name };
            node.SetParent(parent ?? canvas.Root);
            node.Place("bottom left", new(100, 100));
            node.Position = new(column * 100, 0, 0);
            node.Add<RawImage>().Texture = orange;
            return node;
        }
    }

    /// <summary>
    /// At 0.6 the red behind keeps 0.4 of 255, which is 0x66, and the blue gets 0x99: a cover that
    /// is not yet solid must not drop what lies behind it.
    /// </summary>
    [Theory]
    [InlineData(1, "#0000FF")]
    [InlineData(0.6f, "#660099")] // while it fades in
    public void What_covers_the_window_hides_only_what_lies_behind(float alpha, string expected)
    {
        Assert.SkipUnless(OperatingSystem.IsWindows() || !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY")), "needs a display");
        Page(new(1, 0, 0));
        var cover = Page(new(0, 0, 1));
        cover.Covers = true;
        cover.Node.Add<Group>().Alpha = alpha;
        var above = Page(new(0, 1, 0));
        above.Rectangle.Place("bottom left", new(100, 100));
        var picture = Take();
        Assert.Equal((expected, "#00FF00"), ($"{picture[300, 300]}", $"{picture[30, 30]}"));

        Image Page(Color colour)
        {
            var node = new UiNode();
            node.SetParent(canvas.Root);
            node.Place("fill", new(float.NaN));
            var image = node.Add<Image>();
            image.Sprite = Sprite.Of(new Texture(1, 1) { [0, 0] = colour });
            return image;
        }
    }

    private static Texture Take()
    {
        var file = Path.GetTempFileName();
        Quorvex.Engine.Current!.Picture(file);
        var picture = Texture.Read(File.ReadAllBytes(file))!;
        File.Delete(file);
        return picture;
    }

    private sealed class Grey : Component, IMaterialModifier
    {
        public Material? GetModifiedMaterial(Material? baseMaterial) => new("Grey");
    }
}
