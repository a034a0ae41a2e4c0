namespace Quorvex.Battle.Lab;

/// <summary>A share in percent, and between which bounds it really lies, with 95 % certainty.</summary>
internal sealed record Share(int Of, double Percent, double From, double To)
{
    private const double Z = 1.96;

    public static Share Count(IEnumerable<bool> wins)
    {
        var all = wins.ToList();
        if (all.Count == 0) return new(0, 50, 0, 100);
        var (n, p) = ((double)all.Count, all.Count(won => won) / (double)all.Count);
        var middle = (p + Z * Z / (2 * n)) / (1 + Z * Z / n);
        var half = Z / (1 + Z * Z / n) * Math.Sqrt(p * (1 - p) / n + Z * Z / (4 * n * n));
        return new(all.Count, Round(p), Round(middle - half), Round(middle + half));
    }

    private static double Round(double share) => Math.Round(100 * share, 1);
}
