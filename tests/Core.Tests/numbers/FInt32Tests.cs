/*
 * Checks the fixed-point number FInt32, whose raw value counts steps of 1/4096. Products and
 * quotients are compared with a second calculation on unsigned magnitudes, over the same
 * repeatable pairs of numbers; roots are checked by squaring them back. Tables fix the exact raw
 * results for overflow, rounding, conversion and powers, since a change of a single step would
 * alter calculations built on them.
 */
using System.Globalization;

namespace Core.Tests;

public class FInt32Tests
{
    [Fact]
    public void Products_are_cut_off_toward_zero_and_wrap()
    {
        foreach (var (a, b) in RandomPairs(200_000))
        {
            // The same product by 32-bit steps on the magnitudes.
            uint x = Magnitude(a), y = Magnitude(b);
            // Splits x into whole and fractional parts so that each product fits 32-bit
            // arithmetic, with overflow wrapping. For 1.5 * 1.5, both raw 6144, the sum is 2048 +
            // 1024 + 6144 = 9216, which is 2.25.
            var size = (y >> 12) * (x & 0xFFF) + ((x & 0xFFF) * (y & 0xFFF) >> 12) + y * (x >> 12);
            // The sign is put on after the cut, which is what rounds toward zero; shifting a
            // negative product would round down instead.
            var expected = a >= 0 == b >= 0 ? (int)size : -(int)size;
            Assert.True(expected == (Raw(a) * Raw(b)).RawValue, $"{a} * {b}");
        }
    }

    [Fact]
    public void Quotients_agree_with_long_division_by_digits()
    {
        foreach (var (a, b) in RandomPairs(200_000))
        {
            // Zero is among the fixed edge values, and its result of 0 is covered by the table of
            // quotients.
            if (b == 0) continue;
            var size = (int)FixedDivision.DivideAndLeftShift(Magnitude(a), Magnitude(b));
            Assert.True((a >= 0 == b >= 0 ? size : -size) == (Raw(a) / Raw(b)).RawValue, $"{a} / {b}");
        }
    }

    /// <summary>
    /// Quotients that fit are cut toward zero: -1 / 3 is -1365.33 steps and becomes -1365. For
    /// 1048576 / 1 the shifted dividend is already 2^32, one more than 32 bits can hold.
    /// </summary>
    [Theory]
    [InlineData(7 * 4096, 2 * 4096, 14336)]
    [InlineData(-4096, 3 * 4096, -1365)]
    [InlineData(4096, 0, 0)]
    [InlineData(int.MinValue, 4096, int.MinValue)]
    // From here on the quotient passes 32 bits, and its odd bits are part of every recorded battle.
    [InlineData(int.MaxValue, 1, -135168)]
    [InlineData(int.MaxValue, 3, 1431567018)]
    [InlineData(1073741824, 1000, 0)]
    [InlineData(-1073754169, 777, -65077)]
    [InlineData(1500000000, -5, -1298241945)]
    [InlineData(1048576, 1, -1)]
    [InlineData(1190713918, 327, 1465191734)]
    public void Quotients(int a, int b, int expected) => Assert.Equal(expected, (Raw(a) / Raw(b)).RawValue);

    [Fact]
    public void Roots_are_rounded_down()
    {
        foreach (var (a, _) in RandomPairs(100_000))
        {
            if (a < 0) continue;
            // A raw root r stands for r / 4096, so r * r is compared with the raw value times
            // 4096. For 2, raw 8192, that is 33554432, and the root is 5792. Both need 64 bits.
            long root = FInt32.Sqrt(Raw(a)).RawValue, square = (long)a << 12;
            // Both bounds together allow exactly one root: the largest that does not exceed the
            // true one.
            Assert.True(root * root <= square && (root + 1) * (root + 1) > square, $"{a}");
        }
        Assert.Equal(2965820, FInt32.Sqrt(FInt32.MaxValue).RawValue);
        Assert.Throws<ArgumentOutOfRangeException>("x", () => FInt32.Sqrt(Raw(-1)));
    }

    /// <summary>
    /// Values out of range stop at the limits, and NaN gives 0. Adding 0.5 to 0.49999999999999994
    /// yields exactly 1.0 in double arithmetic, and the expected result is 1, not 0.
    /// </summary>
    [Theory]
    [InlineData(0.5, 0)]
    [InlineData(1.5, 2)]
    [InlineData(2.5, 2)]
    [InlineData(-0.5, 0)]
    [InlineData(-2.5, -2)]
    [InlineData(-2.6, -3)]
    [InlineData(0.49999999999999994, 1)]
    [InlineData(1e30, int.MaxValue)]
    [InlineData(-1e30, int.MinValue)]
    [InlineData(double.NaN, 0)]
    public void Reals_are_rounded_half_to_even(double steps, int expected)
    {
        // Dividing by a power of two changes only the exponent, so the halves remain exact ties.
        Assert.Equal(expected, new FInt32(steps / 4096).RawValue);
        // Repeats the case for float only when no digits are lost. NaN never equals itself, so it
        // is left to the double constructor.
        if ((float)steps == steps) Assert.Equal(expected, new FInt32((float)steps / 4096).RawValue);
    }

    [Fact]
    public void Integers_are_made_in_three_ways()
    {
        var value = new FInt32(-1.5);
        // The three ways differ for negative numbers: -1.5 becomes -1 by the first two methods but
        // -2 by the cast, so they cannot be exchanged.
        Assert.Equal((-1, -1, -2), (value.ToInt(), FInt32.FloorToInt(value), (int)value));
        // The byte is the low eight bits of -1, not a value limited to 0.
        Assert.Equal(255, value.ToByte());
    }

    /// <summary>
    /// The integer multiplies the raw steps directly. Taken as a raw value, -3 would give 1 * -3 /
    /// 4096, cut to 0.
    /// </summary>
    [Fact]
    public void An_integer_factor_is_not_a_fixed_point_number() => Assert.Equal(-3, (Raw(1) * -3).RawValue);

    /// <summary>
    /// Zero to the power 0 is 1, and zero to a negative power is 0 and does not throw. An odd
    /// exponent keeps the sign: -1.5 cubed is -3.375, raw -13824.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 4096)]
    [InlineData(0, -1, 0)]
    [InlineData(8192, -3, 2048)]
    [InlineData(-6144, 3, -13824)]
    public void Powers(int value, int exponent, int expected) => Assert.Equal(expected, FInt32.Pow(Raw(value), exponent).RawValue);

    [Fact]
    public void Texts_have_a_point_whatever_the_culture()
    {
        var before = CultureInfo.CurrentCulture;
        // Comma and point are swapped against the invariant culture, so code that used the current
        // culture would fail in both directions.
        CultureInfo.CurrentCulture = new CultureInfo("") { NumberFormat = { NumberDecimalSeparator = ",", NumberGroupSeparator = "." } };
        try
        {
            // 410 / 4096 is 0.10009765625, written with seven decimals; that is close enough to
            // lead back to the same raw value.
            Assert.Equal("0.1000977", Raw(410).ToString());
            Assert.Equal(410, FInt32.Parse("0.1000977").RawValue);
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
    }

    private static FInt32 Raw(int value) => FInt32.CreateFromRawValue(value);
    /// <summary>
    /// Widening first matters for int.MinValue, whose magnitude of 2147483648 fits uint but not
    /// int.
    /// </summary>
    private static uint Magnitude(int value) => (uint)Math.Abs((long)value);

    /// <summary>Pairs of every size, since most faults show only for small or only for large numbers.</summary>
    private static IEnumerable<(int, int)> RandomPairs(int count)
    {
        // The fixed seed gives the same pairs on each run, so a failure can be repeated.
        var random = new Random(7);
        // A right shift by 0 to 31 bits keeps the sign and spreads the pairs over all magnitudes;
        // unshifted values would nearly all be large.
        for (var i = 0; i < count; i++)
            yield return (random.Next(int.MinValue, int.MaxValue) >> random.Next(32), random.Next(int.MinValue, int.MaxValue) >> random.Next(32));
        // Adds the edges that chance would hardly hit, zero divisors and int.MaxValue among them.
        foreach (var a in new[] { int.MinValue, -1, 0, 1, int.MaxValue })
            foreach (var b in new[] { int.MinValue, -1, 0, 1, 4096, int.MaxValue })
                yield return (a, b);
    }
}
