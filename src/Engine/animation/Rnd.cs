using System.Numerics;

namespace Quorvex;

/// <summary>Chance for what is only seen and heard. Tests seed it.</summary>
public static class Rnd
{
    private static Random random = new();

    public static void Seed(int seed) => random = new Random(seed);

    /// <summary>A whole number from min up to, but without, max.</summary>
    public static int Range(int min, int max) => max > min ? random.Next(min, max) : min;

    public static float Range(float min, float max) => min + (max - min) * random.NextSingle();

    /// <summary>A point in a disc around 0, all places alike.</summary>
    public static Vector2 InDisc(float radius = 1)
    {
        var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
        return new Vector2(cos, sin) * (radius * MathF.Sqrt(random.NextSingle()));
    }
}
