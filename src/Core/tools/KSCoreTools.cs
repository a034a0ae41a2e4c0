/*
 * Formats times and numbers, checks and cleans text, handles flags of generic enums and computes
 * small pieces of curve, distance and counting mathematics. The methods keep no state between
 * calls, so their order does not matter. The flag methods share one route: ToInt32 makes an int,
 * the bits are compared or changed, and ToEnum turns a changed value back. A value outside the int
 * range makes the tests answer false, while Add and Remove throw.
 */
using System.Globalization;
using System.Net.NetworkInformation;
using System.Numerics;
using System.Text;

namespace Quorvex;

/// <summary>Times, texts, flags and curves, without knowledge of the game.</summary>
public static class KSCoreTools
{
    public static readonly TimeSpan Get24Hour = TimeSpan.FromHours(24);
    public static readonly TimeSpan Get1Hour = TimeSpan.FromHours(1);

    /// <summary>
    /// The Kind stays Unspecified: ToLocalTime would take the result as UTC, ToUniversalTime as
    /// local time.
    /// </summary>
    public static DateTime DateFromEpochSeconds(int seconds) => new DateTime(1970, 1, 1).AddSeconds(seconds);

    public static DateTime ConvertJavaMiliSecondToDateTime(long milliseconds) =>
        DateTime.UnixEpoch.AddMilliseconds(milliseconds).ToLocalTime();

    /// <summary>Milliseconds as minutes:seconds:hundredths.</summary>
    public static string TimeFtoS(float milliseconds)
    {
        // The cast comes first, so this is whole division: 61234 gives 61 seconds, 23 hundredths
        // and "01:01:23". Minutes do not roll over into hours; 3600000 gives "60:00:00".
        var seconds = (int)milliseconds / 1000;
        var hundredths = (int)(milliseconds - seconds * 1000f) / 10;
        return string.Create(CultureInfo.InvariantCulture, $"{seconds / 60:00}:{seconds % 60:00}:{hundredths:00}");
    }

    public static string NumberToDotString(long number, int count, string separator)
    {
        // The sign is set aside first, or -123456 in threes would become "-,123,456".
        var text = number.ToString(CultureInfo.InvariantCulture);
        return number < 0 ? "-" + StringToDotString(text[1..], count, separator) : StringToDotString(text, count, separator);
    }

    /// <summary>Puts the separator after every <paramref name="count"/> characters, counted from the right.</summary>
    public static string StringToDotString(string text, int count, string separator)
    {
        // A count of 0 would keep the loop below from ever ending.
        if (count <= 0 || text.Length <= count) return text;
        var result = new StringBuilder(text);
        // Working from right to left keeps the positions still to come valid: "1234567" in threes
        // gets its separators at 4, then at 1.
        for (var at = text.Length - count; at > 0; at -= count)
            result.Insert(at, separator);
        return result.ToString();
    }

    public static bool IsDigits(string? text) => !string.IsNullOrEmpty(text) && text.All(char.IsAsciiDigit);

    public static bool IsCantainChinese(string? text) =>
        text is not null && text.Any(static sign => sign is >= '\u4E00' and <= '\u9FFF');

    /// <summary>
    /// The char overload compares ordinally; one with a string would go by culture, which can
    /// ignore this mark and match any text.
    /// </summary>
    public static string GetTextWithoutBOM(string text) => text.StartsWith('\uFEFF') ? text[1..] : text;

    /// <summary>Reads UTF-8, or what a byte-order mark says instead.</summary>
    public static string GetTextWithoutBOM(byte[] text)
    {
        using var reader = new StreamReader(new MemoryStream(text), Encoding.UTF8);
        return reader.ReadToEnd();
    }

    public static string? GetMACAddress() => NetworkInterface.GetAllNetworkInterfaces()
        .Select(static device => device.GetPhysicalAddress().ToString())
        .FirstOrDefault(static address => address.Length > 0);

    public static bool Has<T>(T flags, T value) where T : struct, Enum
    {
        // Every bit of the value must be set: 6 has 2, but 4 does not have 6. A value of 0 counts
        // as contained.
        try { return (ToInt32(flags) & ToInt32(value)) == ToInt32(value); }
        catch (OverflowException) { return false; }
    }

    public static bool Is<T>(T flags, T value) where T : struct, Enum
    {
        try { return ToInt32(flags) == ToInt32(value); }
        catch (OverflowException) { return false; }
    }

    public static T Add<T>(T flags, T value) where T : struct, Enum
    {
        try { return ToEnum<T>(ToInt32(flags) | ToInt32(value)); }
        catch (OverflowException error)
        {
            throw new ArgumentException($"Could not append value from enumerated type '{typeof(T).Name}'.", error);
        }
    }

    public static T Remove<T>(T flags, T value) where T : struct, Enum
    {
        try { return ToEnum<T>(ToInt32(flags) & ~ToInt32(value)); }
        catch (OverflowException error)
        {
            throw new ArgumentException($"Could not remove value from enumerated type '{typeof(T).Name}'.", error);
        }
    }

    /// <summary>Puts a value into the slot and answers what was there.</summary>
    public static T Exchange<T>(ref T slot, T value)
    {
        var before = slot;
        slot = value;
        return before;
    }

    /// <summary>
    /// Case matters and unknown names throw, but a number in the text passes even when no member
    /// has it.
    /// </summary>
    public static T StringToEnum<T>(string text) where T : struct, Enum => Enum.Parse<T>(text);

    public static float PlusMinusOneToZeroOne(float value) => (value + 1) * 0.5f;
    public static float ZeroOneToPlusMinusOne(float value) => (value - 0.5f) * 2;

    public static Vector3 BezierCurve(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t)
    {
        // The four weights add up to 1; at t = 0.5 they are 0.125, 0.375, 0.375 and 0.125. t is
        // not clamped.
        var u = 1 - t;
        return p0 * (u * (u * u)) + p1 * (u * u * 3 * t) + p2 * (t * t * (u * 3)) + p3 * (t * t * t);
    }

    /// <summary>The squared distance on the ground less both squared radii, to two places, and never below 0.</summary>
    public static float HorizontalDistance(Vector3 position, Vector3 target, float radius1, float radius2)
    {
        // Height (Y) is left out. The result stays in squared units: 3 and 4 apart with radii 1
        // and 2 give 25 - 1 - 4 = 20.
        var way = position - target;
        var distance = way.Z * way.Z + way.X * way.X - radius1 * radius1 - radius2 * radius2;
        return Math.Max(0, MathF.Round(distance, 2));
    }

    /// <summary>The factorial, for numbers up to 12.</summary>
    public static int MathFactorial(int n)
    {
        // Numbers below 2 skip the loop and give 1, which the combinations rely on for 0.
        var product = 1;
        for (var i = 2; i <= n; i++)
            product *= i;
        return product;
    }

    /// <summary>
    /// Needs 0 &lt;= m &lt;= n &lt;= 12; 5 and 2 give 120 / (2 * 6) = 10.
    /// </summary>
    public static int MathCombinationFunction(int n, int m) => MathFactorial(n) / (MathFactorial(m) * MathFactorial(n - m));

    /// <summary>
    /// Convert checks the range and throws OverflowException, which the callers catch.
    /// </summary>
    private static int ToInt32<T>(T value) where T : struct, Enum => Convert.ToInt32(value, CultureInfo.InvariantCulture);
    private static T ToEnum<T>(int value) where T : struct, Enum => (T)Enum.ToObject(typeof(T), value);
}
