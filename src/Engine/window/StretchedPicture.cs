using System.Numerics;

namespace Quorvex;

/// <summary>What the canvases show in one size of the window, to stand in while it gets another.</summary>
internal sealed class StretchedPicture : IDisposable
{
    private readonly CanvasRenderer canvas;
    private readonly RenderTarget target;
    private readonly Texture texture;
    private readonly DrawList list = new();

    public StretchedPicture(CanvasRenderer canvas, int width, int height)
    {
        (this.canvas, target) = (canvas, new(width, height));
        texture = new(target.Texture.Id, width, height, upsideDown: true);
    }

    public (int Width, int Height) Size => (target.Width, target.Height);

    public void Take(DrawList shown)
    {
        target.Begin();
        canvas.Draw(shown, target.Width, target.Height);
        target.End();
    }

    /// <summary>Fills a window of another size, or stands in its middle.</summary>
    public void Draw(int width, int height, bool keepsShape)
    {
        var window = new Rect(0, 0, width, height);
        var size = new Vector2(target.Width, target.Height) * MathF.Min((float)width / target.Width, (float)height / target.Height);
        var place = keepsShape ? new Rect((width - size.X) / 2, (height - size.Y) / 2, size.X, size.Y) : window;
        list.Clear(window);
        list.Add(texture, Matrix3x2.Identity, place, new Rect(0, 0, target.Width, target.Height), Color.White.Pack(1));
        list.Finish();
        canvas.Draw(list, width, height);
    }

    public void Dispose() => target.Dispose();
}
