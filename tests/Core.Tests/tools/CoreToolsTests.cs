/*
 * Checks the static helpers of KSCoreTools, KSTypeChange and KSEnDeCode: times, digits, dates,
 * texts, flags, packed words, structures, XML and base64. The tests stand alone and share no data,
 * and the two enumerations serve the flag test only. Many expected values sit at an edge, such as
 * the smallest long or the last offset that fits.
 */
using System.Text;

namespace Core.Tests;

public class CoreToolsTests
{
    [Flags]
    private enum Signs { None = 0, A = 1, B = 2 }

    /// <summary>
    /// Its one bit lies above the low 32, so it is lost if the value is handled as an int.
    /// </summary>
    private enum Wide : long { Far = 1L << 40 }

    /// <summary>
    /// The parts are minutes, seconds and hundredths, cut and not rounded: 65,432 ms is 1 minute, 5
    /// seconds and 43 hundredths. Minutes run past 59, as there is no part for hours.
    /// </summary>
    [Theory]
    [InlineData(65432f, "01:05:43")]
    [InlineData(5f, "00:00:00")]
    [InlineData(7200000f, "120:00:00")]
    public void Times(float milliseconds, string expected) => Assert.Equal(expected, KSCoreTools.TimeFtoS(milliseconds));

    /// <summary>
    /// Groups are counted from the right and the sign is no digit, so no separator follows the
    /// minus. The smallest long has no positive counterpart, so simply negating it would not work.
    /// </summary>
    [Theory]
    [InlineData(999, ",", "999")]
    [InlineData(123456, ",", "123,456")]
    [InlineData(1234567, ", ", "1, 234, 567")]
    [InlineData(-123456, ",", "-123,456")]
    [InlineData(long.MinValue, ",", "-9,223,372,036,854,775,808")]
    public void Grouped_digits(long number, string separator, string expected) =>
        Assert.Equal(expected, KSCoreTools.NumberToDotString(number, 3, separator));

    [Fact]
    public void Dates_count_from_1970()
    {
        Assert.Equal(new DateTime(1970, 1, 2), KSCoreTools.DateFromEpochSeconds(86400));
        // ToLocalTime takes a date of unspecified kind as UTC, so the expected value holds in
        // whatever time zone the test runs.
        Assert.Equal(new DateTime(1970, 1, 1, 0, 0, 1).ToLocalTime(), KSCoreTools.ConvertJavaMiliSecondToDateTime(1000));
    }

    [Fact]
    public void Texts()
    {
        Assert.True(KSCoreTools.IsDigits("0129"));
        // The last character is an Arabic digit, which char.IsDigit would accept; only 0 to 9
        // count here.
        Assert.False(KSCoreTools.IsDigits("12٣"));
        Assert.False(KSCoreTools.IsDigits(""));
        Assert.True(KSCoreTools.IsCantainChinese("a漢"));
        Assert.False(KSCoreTools.IsCantainChinese("かな"));
        Assert.Equal("é", KSCoreTools.GetTextWithoutBOM("\uFEFFé"));
        // For bytes, the preamble tells the encoding, here UTF-16, and is then left out of the
        // text.
        Assert.Equal("é", KSCoreTools.GetTextWithoutBOM([.. Encoding.Unicode.GetPreamble(), .. Encoding.Unicode.GetBytes("é")]));
    }

    [Fact]
    public void Flags()
    {
        Assert.True(KSCoreTools.Has(Signs.A | Signs.B, Signs.B));
        // Has asks for all the given bits, so one of two is not enough.
        Assert.False(KSCoreTools.Has(Signs.A, Signs.A | Signs.B));
        Assert.Equal(Signs.A, KSCoreTools.Remove(KSCoreTools.Add(Signs.A, Signs.B), Signs.B));
        // For an enumeration wider than int, Is answers false even for equal values, while Add
        // throws.
        Assert.False(KSCoreTools.Is(Wide.Far, Wide.Far));
        Assert.Equal(
            "Could not append value from enumerated type 'Wide'.",
            Assert.Throws<ArgumentException>(() => KSCoreTools.Add(Wide.Far, Wide.Far)).Message);
    }

    [Fact]
    public void Combinations() => Assert.Equal(10, KSCoreTools.MathCombinationFunction(5, 2));

    [Fact]
    public void Words_keep_their_bits()
    {
        // The low word comes first: 2^32 + 5 gives 5, then 1. On the way back, -1 as low word must
        // not spread its sign into the high one.
        Assert.Equal([5, 1], KSTypeChange.LongToInt((1L << 32) + 5));
        Assert.Equal(4294967295, KSTypeChange.IntToLong([-1, 0]));
        // Index 1 is the low half of 0xA7, which is 7, and index 0 the high half, 10.
        Assert.Equal((7, 10), (KSTypeChange.Bit4ToByte(0xA7, 1), KSTypeChange.Bit4ToByte(0xA7, 0)));
    }

    [Fact]
    public void Structures_are_copied_only_where_they_fit()
    {
        var bytes = new byte[10];
        // Four bytes from offset 6 just fill the array of ten. From 7 they would run past its end,
        // which gives false and not an exception.
        Assert.True(KSTypeChange.CopyStructToBytes(0x01020304, bytes, 6));
        Assert.Equal(0x01020304, KSTypeChange.BytesToStruct<int>(bytes, 6));
        Assert.False(KSTypeChange.CopyStructToBytes(1, bytes, 7));
    }

    [Fact]
    public void Xml_gives_the_object_back_and_refuses_entities()
    {
        Assert.Equal([3, 4], KSTypeChange.XmlToData<int[]>(KSTypeChange.DataToXml(new[] { 3, 4 }))!);
        // The text declares an entity that points to a file; it must end in an exception, not in a
        // string with that file's content.
        Assert.Throws<InvalidOperationException>(() => KSTypeChange.XmlToData<string>(
            """<!DOCTYPE a [<!ENTITY x SYSTEM "file:///etc/hostname">]><string>&x;</string>"""));
    }

    [Fact]
    public void Digests_and_base64()
    {
        Assert.True(KSEnDeCode.VerifyMD5Hash("", "D41D8CD98F00B204E9800998ECF8427E"));
        // A letter outside ASCII shows that both directions use the same text encoding.
        Assert.Equal("é", KSEnDeCode.Base64Decode(KSEnDeCode.Base64Encode("é")));
    }
}
