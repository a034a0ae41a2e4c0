namespace Quorvex;

/// <summary>
/// How large the field is drawn before it is stretched over the window, so that slow machines keep up with large windows. What
/// whole frames take decides. Texts and cards always have the window's own pixels.
/// </summary>
internal sealed class FieldScale
{
    /// <summary>Width and height of the next smaller picture, which has two thirds of the pixels.</summary>
    private const float Step = .8f;

    /// <summary>Any machine draws so many pixels in time.</summary>
    private const int Least = 720 * 1280;

    /// <summary>What drawing may take in a sixtieth of a second, in milliseconds.</summary>
    private const double Most = 12;

    /// <summary>A larger picture must leave this share of the time free, or the smaller one would soon come back.</summary>
    private const double Reserve = .15;

    private readonly double[] times = new double[15];
    private (int Width, int Height) window;
    private int steps, mostSteps, measured, quickRounds, neededRounds;

    /// <summary>Width and height as a share of the window's.</summary>
    public float Share => MathF.Pow(Step, steps);

    /// <summary>Whether it helps to measure.</summary>
    public bool CanChange => mostSteps > 0;

    /// <summary>Forgets what was measured in a window of another size.</summary>
    public void Begin(int width, int height)
    {
        if (window == (width, height))
            return;
        window = (width, height);
        mostSteps = Math.Max(0, (int)(MathF.Log((float)Least / width / height) / MathF.Log(Step * Step)));
        (steps, measured, quickRounds, neededRounds) = (0, 0, 0, 1);
    }

    /// <summary>Takes what a frame has cost in milliseconds; true when from now on the field has another size.</summary>
    public bool Add(double time)
    {
        times[measured++] = time;
        if (measured < times.Length)
            return false;
        measured = 0;
        Array.Sort(times);
        var median = times[times.Length / 2];
        if (median > Most && steps < mostSteps)
        {
            steps = Math.Min(mostSteps, steps + Math.Max(1, (int)(Math.Log(median / Most) / -Math.Log(Step * Step))));
            (quickRounds, neededRounds) = (0, neededRounds * 4);
            return true;
        }
        quickRounds = median < Most * (1 - Reserve) * Step * Step ? quickRounds + 1 : 0;
        if (quickRounds < neededRounds || steps == 0)
            return false;
        steps--;
        quickRounds = 0;
        return true;
    }
}
