namespace Quorvex;

/// <summary>
/// Blurs what stands behind a window: shrinks it twice and lays shifted copies over each other. Done once when the
/// window opens, this is cheaper than drawing the page below in every frame.
/// </summary>
/// <param name="draw">Draws a list into a target of the given size.</param>
internal sealed class VeilPainter(Action<DrawList, int, int> draw) : IDisposable
{
    private readonly DrawList copies = new();
    private RenderTarget? full, half, quarter;

    /// <param name="picture">Takes the result, at half the window's size.</param>
    /// <param name="width">Width of the window in pixels.</param>
    /// <param name="height">Height of the window in pixels.</param>
    /// <param name="fromScreen">Begins with what the screen shows.</param>
    /// <param name="drawBehind">Draws all that is to be seen through the veil.</param>
    public void Take(Texture picture, int width, int height, bool fromScreen, Action drawBehind)
    {
        if (full?.Width != width || full.Height != height)
        {
            Dispose();
            full = half = quarter = null;
        }
        full ??= new RenderTarget(width, height);
        half ??= new RenderTarget(width / 2, height / 2);
        quarter ??= new RenderTarget(width / 4, height / 4);
        if (fromScreen)
            full.BeginWithScreen();
        else
            full.Begin();
        drawBehind();
        full.End();
        Copy(full, half);
        Copy(half, quarter);

        var result = new RenderTarget(picture.Width, picture.Height);
        Copy(quarter, result, spread: 3);
        picture.Own(result.Finish().Id);
    }

    public void Dispose()
    {
        full?.Dispose();
        half?.Dispose();
        quarter?.Dispose();
    }

    /// <param name="from">The picture to copy.</param>
    /// <param name="to">The target to fill.</param>
    /// <param name="spread">Lays four copies over each other, so many pixels apart.</param>
    private void Copy(RenderTarget from, RenderTarget to, float spread = 0)
    {
        var source = new Texture(from.Texture.Id, from.Width, from.Height, upsideDown: true);
        copies.Clear(new Rect(0, 0, to.Width, to.Height));
        for (var i = 0; i < (spread > 0 ? 4 : 1); i++)
        {
            var (x, y) = ((i % 2 - 0.5f) * spread, (i / 2 - 0.5f) * spread);
            var target = new Rect(x - spread, y - spread, to.Width + spread * 2, to.Height + spread * 2);
            copies.Add(source, System.Numerics.Matrix3x2.Identity, target, new Rect(0, 0, from.Width, from.Height), Color.White.Pack(1f / (i + 1)));
        }
        copies.Finish();
        to.Begin();
        draw(copies, to.Width, to.Height);
        to.End();
    }
}
