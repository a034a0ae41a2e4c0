/*
 * Checks that a BlurBehind laid over a Pager in mid-slide ends up showing the page that arrives,
 * by stepping a hidden window until the pager rests.
 */
using Quorvex;

namespace Engine.Tests;

public sealed class VeilTests
{
    [Fact]
    public void A_veil_over_pages_that_slide_shows_the_one_that_comes()
    {
        var window = new Window("Veil", 400, 400, isHidden: true);
        using var engine = Quorvex.Engine.Open(new EngineOptions(), window);
        var root = new UiNode();
        root.Add<Canvas>();
        root.SetParent(null);
        var pager = Fill<Pager>(root);
        foreach (var colour in (Color[])[new(1, 0, 0), new(0, 0, 1)])
            Fill<RawImage>(pager.Node).Texture = new Texture(1, 1) { [0, 0] = colour };
        engine.Step();
        pager.Current = 1;
        engine.Step();
        Fill<BlurBehind>(root).Color = Color.White;
        while (pager.IsMoving)
            engine.Step();
        // One more step, so that the veil can show the pages at rest.
        engine.Step();
        using var picture = window.Picture().Pixels!;
        // SkiaSharp writes alpha first, so this is solid blue, the second page.
        Assert.Equal("#ff0000ff", picture.GetPixel(20, 200).ToString());
    }

    private static T Fill<T>(Node parent) where T : Component, new()
    {
        var node = new UiNode();
        node.Place("fill", default);
        node.SetParent(parent);
        return node.Add<T>();
    }
}
