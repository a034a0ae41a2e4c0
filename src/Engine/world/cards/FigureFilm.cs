namespace Quorvex;

/// <summary>
/// A figure's movement in single pictures, to show it large on a canvas. They are painted one by one: all at once would
/// stop the game for a while.
/// </summary>
public sealed class FigureFilm
{
    private const int Steps = 24;

    private readonly Texture?[] pictures = new Texture?[Steps];
    private readonly Func<float, Texture> paint;
    private readonly float seconds;
    private readonly int first;
    private int painted;

    /// <param name="paint">Makes the picture of a time from 0 to 1.</param>
    /// <param name="seconds">How long the movement takes.</param>
    /// <param name="start">The second that is shown first.</param>
    internal FigureFilm(Func<float, Texture> paint, float seconds, float start)
    {
        (this.paint, this.seconds) = (paint, seconds);
        first = StepAt(start);
    }

    /// <summary>Paints one more picture; false when all are there.</summary>
    public bool PaintNext()
    {
        if (painted == Steps)
            return false;
        var step = (first + painted++) % Steps;
        pictures[step] = paint((float)step / Steps);
        return true;
    }

    /// <summary>The picture of a second of the movement, which begins anew again and again. Until it is painted the last one stays.</summary>
    public Texture? At(double second)
    {
        if (painted == 0)
            return null;
        var step = StepAt(second);
        return pictures[step] ?? pictures[(first + painted - 1) % Steps];
    }

    private int StepAt(double second) => (int)(second / seconds * Steps) % Steps;
}
