namespace Quorvex;

/// <summary>Moves values towards a target over several frames.</summary>
public static class Motion
{
    /// <summary>
    /// The next value on the way to the target: soon without hurry, never past it, and the same way at any frame rate.
    /// </summary>
    /// <param name="value">Where it is now.</param>
    /// <param name="target">Where it goes.</param>
    /// <param name="speed">Kept by the caller between calls; 0 at first.</param>
    /// <param name="smoothTime">About the seconds that it takes; 0 arrives at once.</param>
    /// <param name="delta">Seconds since the last call.</param>
    public static float SmoothDamp(float value, float target, ref float speed, double smoothTime, double delta)
    {
        if (delta <= 0)
            return value;
        var distance = value - target;
        var pull = 2 / smoothTime;
        var swing = (speed + pull * distance) * delta;
        var fade = Math.Exp(-pull * delta);
        var next = (distance + swing) * fade;
        if (smoothTime <= 0 || distance == 0 && speed == 0 || next * distance < 0)
        {
            speed = 0;
            return target;
        }
        speed = (float)((speed - pull * swing) * fade);
        return (float)(target + next);
    }
}
