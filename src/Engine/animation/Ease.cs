namespace Quorvex;

/// <summary>Ways from 0 to 1 as functions of the fraction of time that has passed.</summary>
public static class Ease
{
    private const float Overshoot = 1.70158f;

    /// <summary>Goes a little too far and comes back.</summary>
    public static float OutBack(float t) => 1 - InBack(1 - t);

    /// <summary>Takes a run-up first.</summary>
    public static float InBack(float t) => t * t * ((Overshoot + 1) * t - Overshoot);

    /// <summary>Fast, then ever slower.</summary>
    public static float OutCircular(float t) => 1 - InCircular(1 - t);

    /// <summary>Slow, then ever faster.</summary>
    public static float InCircular(float t) => 1 - MathF.Sqrt(1 - t * t);

    /// <summary>Swings about the end like a spring.</summary>
    public static float OutElastic(float t) =>
        t <= 0 ? 0 : t >= 1 ? 1 : 1 + MathF.Pow(2, -10 * t) * MathF.Sin((t - 0.075f) * MathF.Tau / 0.3f);

    /// <summary>Slow at both ends.</summary>
    public static float Smooth(float t) => t * t * (3 - 2 * t);
}
