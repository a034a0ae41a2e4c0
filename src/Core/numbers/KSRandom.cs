namespace Quorvex;

/// <summary>
/// The dice of a battle: the same seed gives the same draws everywhere, and every call draws a fixed number of samples.
/// A subtractive generator with lags 55 and 21.
/// </summary>
public class KSRandom
{
    private const int MBIG = int.MaxValue;
    private const int MSEED = 161803398;
    private const double ToShare = 1.0 / MBIG;

    // Entry 0 is never used.
    private readonly int[] SeedArray = new int[56];
    private int inext;
    private int inextp = 21;

    public KSRandom() : this(Environment.TickCount) { }

    public KSRandom(int Seed)
    {
        seed = Seed;
        var mj = MSEED - (Seed == int.MinValue ? int.MaxValue : Math.Abs(Seed));
        SeedArray[55] = mj;
        var mk = 1;
        for (var i = 1; i < 55; i++)
        {
            var ii = 21 * i % 55;
            SeedArray[ii] = mk;
            mk = Difference(mj, mk);
            mj = SeedArray[ii];
        }
        for (var round = 0; round < 4; round++)
            for (var i = 1; i < 56; i++)
                SeedArray[i] = Difference(SeedArray[i], SeedArray[1 + (i + 30) % 55]);
    }

    public int seed { get; private set; }

    /// <summary>The table and the place in it: all that the next draws depend on.</summary>
    public ReadOnlySpan<int> Table => SeedArray;
    public int Place => inext;

    /// <summary>Goes on like the other one, or back to where a copy was made.</summary>
    public void CopyFrom(KSRandom other)
    {
        other.SeedArray.CopyTo(SeedArray, 0);
        (seed, inext, inextp) = (other.seed, other.inext, other.inextp);
    }

    /// <summary>A number from 0 to 2^31 - 2.</summary>
    public int Next() => InternalSample();

    /// <summary>A number from 0 up to, but not including, <paramref name="maxValue"/>.</summary>
    public int Next(int maxValue) => (int)(Sample() * maxValue);

    /// <summary>A number from <paramref name="minValue"/> up to, but not including, <paramref name="maxValue"/>.</summary>
    public int Range(int minValue, int maxValue)
    {
        var range = (long)maxValue - minValue;
        return range <= int.MaxValue
            ? minValue + (int)(Sample() * range)
            : (int)(minValue + (long)(range * GetSampleForLargeRange()));
    }

    /// <summary>A number from 0 up to, but not including, 1.</summary>
    public double NextDouble() => Sample();

    /// <summary>A number from 0 to 1; rounding makes both ends possible.</summary>
    public FInt32 NextFixed() => new(Sample());

    public void NextBytes(byte[] buffer)
    {
        for (var i = 0; i < buffer.Length; i++)
            buffer[i] = (byte)InternalSample();
    }

    public T NextItem<T>(T[] values) => values[Range(0, values.Length)];
    public T NextItem<T>(IList<T> values) => values[Range(0, values.Count)];

    protected double Sample() => InternalSample() * ToShare;

    /// <summary>A share from two draws, the second of which gives the sign.</summary>
    private double GetSampleForLargeRange()
    {
        var sample = InternalSample();
        if (InternalSample() % 2 == 0) sample = -sample;
        return (sample + 2147483646.0) / 4294967293.0;
    }

    private int InternalSample()
    {
        if (++inext >= 56) inext = 1;
        if (++inextp >= 56) inextp = 1;
        var sample = SeedArray[inext] - SeedArray[inextp];
        if (sample == MBIG) sample--;
        if (sample < 0) sample += MBIG;
        return SeedArray[inext] = sample;
    }

    private static int Difference(int a, int b)
    {
        var difference = a - b;
        return difference < 0 ? difference + MBIG : difference;
    }
}
