using System.Numerics;

namespace Quorvex;

/// <summary>
/// Division of fixed-point magnitudes digit by digit in base 2^16. A quotient beyond 32 bits comes out neither exact nor
/// cut off, and battles and replays rely on just these bits.
/// </summary>
internal static class FixedDivision
{
    private const uint Digit = 1 << 16;

    public static uint DivideAndLeftShift(uint dividend, uint divisor) =>
        DivMod128by64(dividend >> FInt32.INTEGER_BIT, dividend << FInt32.FRACTIONAL_BIT, divisor);

    private static uint DivMod128by64(uint high, uint low, uint divisor)
    {
        var shift = BitOperations.LeadingZeroCount(divisor);
        divisor <<= shift;
        if (shift > 0)
        {
            high = high << shift | low >> 32 - shift;
            low <<= shift;
        }
        var first = NextDigit(high, low >> 16, divisor);
        var rest = high * Digit + (low >> 16) - first * divisor;
        return first << 16 | NextDigit(rest, low & 0xFFFF, divisor);
    }

    /// <summary>Guesses a digit by the divisor's upper half and corrects it by the lower.</summary>
    private static uint NextDigit(uint dividend, uint next, uint divisor)
    {
        var upper = divisor >> 16;
        var lower = divisor & 0xFFFF;
        var digit = dividend / upper;
        var rest = dividend % upper;
        while (digit >= Digit || digit * lower > rest * Digit + next)
        {
            digit--;
            rest += upper;
            if (rest >= Digit) break;
        }
        return digit;
    }
}
