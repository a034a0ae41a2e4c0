namespace Quorvex;

/// <summary>Takes taps and draws nothing.</summary>
public sealed class TouchArea : Graphic
{
    protected internal override void Draw(Painter painter, Rect box)
    {
    }
}
