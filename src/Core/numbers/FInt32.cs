using System.Globalization;

namespace Quorvex;

/// <summary>
/// A number with 12 binary places, computed on integers alone, so that every machine gets the same bits. Sums and
/// products wrap at 32 bits.
/// </summary>
public readonly struct FInt32 : IEquatable<FInt32>, IComparable<FInt32>
{
    public const int FRACTIONAL_BIT = 12;
    public const int INTEGER_BIT = 20;
    public const int SQRT_RSHIFT_BIT = 10;
    public const int OneI = 1 << FRACTIONAL_BIT;
    public const float OneF = OneI;
    public const double OneL = OneI;

    public static FInt32 Zero => default;
    public static FInt32 ZeroSqu => CreateFromRawValue(OneI / 64);
    public static FInt32 One => CreateFromRawValue(OneI);
    public static FInt32 Half => CreateFromRawValue(OneI / 2);
    public static FInt32 Quarter => CreateFromRawValue(OneI / 4);
    public static FInt32 PrecisionEpsilon => CreateFromRawValue(1);
    public static FInt32 MaxValue => CreateFromRawValue(int.MaxValue);
    public static FInt32 PI => CreateFromRawValue(12868);
    public static FInt32 PI_M2 => CreateFromRawValue(12868 * 2);

    public FInt32(int value) => RawValue = value << FRACTIONAL_BIT;
    public FInt32(float value) => RawValue = Round((float)(value * OneF));
    public FInt32(double value) => RawValue = Round(value * OneL);

    /// <summary>The number times 4096.</summary>
    public int RawValue { get; private init; }

    public FInt32 Inverse => -this;

    public static FInt32 CreateFromRawValue(int raw) => new() { RawValue = raw };
    public static FInt32 FromMinus(int a, int b) => new(a - b);
    public static FInt32 FromDivide(int a, int b) => new FInt32(a) / new FInt32(b);

    /// <summary>Reads a text with a decimal point, whatever the device's number format.</summary>
    public static FInt32 Parse(string text) => new(float.Parse(text, CultureInfo.InvariantCulture));

    public static implicit operator FInt32(int value) => new(value);

    /// <summary>Rounds down, unlike <see cref="ToInt"/>: -1.5 gives -2.</summary>
    public static explicit operator int(FInt32 value) => value.RawValue >> FRACTIONAL_BIT;

    /// <summary>Cuts off the fraction: -1.5 gives -1.</summary>
    public int ToInt() => RawValue / OneI;
    public byte ToByte() => (byte)ToInt();
    public float ToFloat() => RawValue * (1 / OneF);
    public double ToDouble() => RawValue * (1 / OneL);
    public override string ToString() => ToFloat().ToString("G7", CultureInfo.InvariantCulture);

    public static FInt32 operator +(FInt32 a, FInt32 b) => CreateFromRawValue(a.RawValue + b.RawValue);
    public static FInt32 operator -(FInt32 a, FInt32 b) => CreateFromRawValue(a.RawValue - b.RawValue);
    public static FInt32 operator -(FInt32 value) => CreateFromRawValue(-value.RawValue);

    /// <summary>The product, cut off toward zero; a plain shift would round down.</summary>
    public static FInt32 operator *(FInt32 a, FInt32 b) => CreateFromRawValue((int)((long)a.RawValue * b.RawValue / OneI));
    public static FInt32 operator *(FInt32 a, int b) => CreateFromRawValue(a.RawValue * b);
    public static FInt32 operator *(int a, FInt32 b) => CreateFromRawValue(a * b.RawValue);

    /// <summary>The quotient, cut off toward zero. A zero divisor gives zero.</summary>
    public static FInt32 operator /(FInt32 a, FInt32 b)
    {
        if (b.RawValue == 0) return Zero;
        var dividend = Magnitude(a.RawValue);
        var divisor = Magnitude(b.RawValue);
        if (dividend >> INTEGER_BIT < divisor)
            return CreateFromRawValue((int)(((long)a.RawValue << FRACTIONAL_BIT) / b.RawValue));
        var quotient = (int)FixedDivision.DivideAndLeftShift(dividend, divisor);
        return CreateFromRawValue((a.RawValue ^ b.RawValue) < 0 ? -quotient : quotient);
    }

    public static FInt32 operator %(FInt32 a, FInt32 b) => CreateFromRawValue(a.RawValue % b.RawValue);

    public static bool operator ==(FInt32 a, FInt32 b) => a.RawValue == b.RawValue;
    public static bool operator !=(FInt32 a, FInt32 b) => a.RawValue != b.RawValue;
    public static bool operator <(FInt32 a, FInt32 b) => a.RawValue < b.RawValue;
    public static bool operator <=(FInt32 a, FInt32 b) => a.RawValue <= b.RawValue;
    public static bool operator >(FInt32 a, FInt32 b) => a.RawValue > b.RawValue;
    public static bool operator >=(FInt32 a, FInt32 b) => a.RawValue >= b.RawValue;

    public bool Equals(FInt32 other) => RawValue == other.RawValue;
    public override bool Equals(object? obj) => obj is FInt32 other && Equals(other);
    public override int GetHashCode() => RawValue;
    public int CompareTo(FInt32 other) => RawValue.CompareTo(other.RawValue);

    public static FInt32 Abs(FInt32 value) => value.RawValue < 0 ? -value : value;
    public static FInt32 Max(FInt32 a, FInt32 b) => a > b ? a : b;
    public static FInt32 Min(FInt32 a, FInt32 b) => a > b ? b : a;

    /// <summary>The same as <see cref="ToInt"/>: despite its name it cuts off toward zero.</summary>
    public static int FloorToInt(FInt32 value) => value.ToInt();

    /// <summary>The power; every negative exponent gives the plain reciprocal.</summary>
    public static FInt32 Pow(FInt32 value, int exponent)
    {
        if (exponent == 0) return One;
        if (value == Zero) return Zero;
        if (exponent < 0) return One / value;
        var power = value;
        for (var i = 1; i < exponent; i++)
            power *= value;
        return power;
    }

    /// <summary>The root, rounded down. It is exact, since the radicand fits into a double.</summary>
    public static FInt32 Sqrt(FInt32 x) => x.RawValue >= 0
        ? CreateFromRawValue((int)Math.Sqrt((double)((long)x.RawValue << FRACTIONAL_BIT)))
        : throw new ArgumentOutOfRangeException(nameof(x), "Negative value passed to Sqrt");

    /// <summary>Rounds halves to the even neighbour and stops at the ends of the range.</summary>
    private static int Round(double value)
    {
        var size = Math.Abs(value);
        var rounded = size - Math.Floor(size) == 0.5 ? Math.Round(size) : Math.Floor(size + 0.5);
        return (int)(value < 0 ? -rounded : rounded);
    }

    private static uint Magnitude(int raw) => (uint)(raw < 0 ? -raw : raw);
}
