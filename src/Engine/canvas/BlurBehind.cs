namespace Quorvex;

/// <summary>
/// Spreads a blurred, tinted picture of all that lies behind over the whole window, taken when it appears, and until the
/// pages there stand still. It stands behind the frame of a window and takes the taps beside it.
/// </summary>
public sealed class BlurBehind : Graphic
{
    private Texture? picture;
    private bool isDue;
    private long takenIn;

    public BlurBehind() => Color = Color.Parse("#766896");

    /// <summary>Takes the picture anew.</summary>
    public void Retake() => isDue = true;

    protected override void OnActivated() => Retake();

    protected internal override void Draw(Painter painter, Rect box)
    {
        var (width, height) = ((int)Canvas.Window.X / 2, (int)Canvas.Window.Y / 2);
        if (picture?.Width != width || picture.Height != height)
        {
            picture?.Destroy();
            picture = new Texture(0, width, height, upsideDown: true);
        }
        if (isDue || painter.SlidIn == painter.Frame)
            (takenIn, isDue) = (painter.Frame, false);
        painter.DrawVeil(picture, Color, takenIn == painter.Frame || picture.Handle == 0);
    }
}
