namespace Quorvex;

/// <summary>Sine and cosine with the same bits on every machine, which the platform's own do not promise.</summary>
public static class PortableMath
{
    private const double QuarterTurn = Math.PI / 2;

    public static float Sin(float radians) => Turn(radians, 0);
    public static float Cos(float radians) => Turn(radians, 1);

    private static float Turn(double radians, long quarters)
    {
        var nearest = Math.Floor(radians * (1 / QuarterTurn) + 0.5);
        var rest = radians - nearest * QuarterTurn;
        return (float)((quarters + (long)nearest & 3) switch
        {
            0 => Sine(rest),
            1 => Cosine(rest),
            2 => -Sine(rest),
            _ => -Cosine(rest),
        });
    }

    // Within an eighth of a turn either way these series are exact well beyond single precision.
    private static double Sine(double x)
    {
        var s = x * x;
        return x * (1 + s * (-1.0 / 6 + s * (1.0 / 120 + s * (-1.0 / 5040 + s * (1.0 / 362880 - s * (1.0 / 39916800))))));
    }

    private static double Cosine(double x)
    {
        var s = x * x;
        return 1 + s * (-1.0 / 2 + s * (1.0 / 24 + s * (-1.0 / 720 + s * (1.0 / 40320 +
            s * (-1.0 / 3628800 + s * (1.0 / 479001600))))));
    }
}
