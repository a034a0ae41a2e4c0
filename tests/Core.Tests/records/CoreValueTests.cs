/*
 * Pins down how CoreValue turns into text, integers, flags, reals and identity lists, and how
 * CoreID is read from text. The tables hold plain C# values that convert implicitly to CoreValue,
 * each beside its expected result. Outcome turns a refused conversion into a word, so that
 * successes and refusals can stand in the same table.
 */
using System.Globalization;

namespace Core.Tests;

public class CoreValueTests
{
    /// <summary>
    /// The cast chooses the conversion, so a null text and a null list can be tested apart from
    /// each other and from CoreValue.Null.
    /// </summary>
    private static readonly CoreValue NoText = (string?)null;
    private static readonly CoreValue NoList = (CoreID[]?)null;

    /// <summary>
    /// Rounding noise must not show: 0.1 + 0.2 is 0.30000000000000004 as a double, and 0.1f widened
    /// to a double is about 0.100000001.
    /// </summary>
    public static TheoryData<CoreValue, string> Texts => new()
    {
        { -7, "-7" }, { uint.MaxValue, "4294967295" }, { true, "True" }, { "a", "a" }, { NoText, "" }, { NoList, "" },
        { CoreValue.Null, "" }, { 0.1 + 0.2, "0.3" }, { 1e20, "1E+20" }, { CoreValue.FromSingle(0.1f), "0.1" },
    };

    [Theory, MemberData(nameof(Texts))]
    public void Values_have_one_text_form(CoreValue value, string text) => Assert.Equal(text, value.ToString());

    /// <summary>
    /// Halves go to the even neighbour, so 2.5 gives 2 and 3.5 gives 4. Numbers beyond the range
    /// are refused rather than wrapped, and a text with a decimal point is refused even when its
    /// value is whole.
    /// </summary>
    public static TheoryData<CoreValue, string> Integers => new()
    {
        { 2.5, "2" }, { 3.5, "4" }, { -2.5, "-2" }, { 3e9, "overflow" }, { uint.MaxValue, "overflow" }, { " 7 ", "7" },
        { "+7", "7" }, { "abc", "format" }, { "7.0", "format" }, { "3000000000", "overflow" }, { true, "1" }, { NoText, "0" },
        { CoreValue.Null, "0" },
    };

    [Theory, MemberData(nameof(Integers))]
    public void Integers_are_rounded_parsed_or_refused(CoreValue value, string expected) =>
        Assert.Equal(expected, Outcome(() => value.ToInt32()));

    /// <summary>
    /// Negative input is refused in all three forms, integer, real and text, instead of wrapping
    /// round to 4294967295.
    /// </summary>
    public static TheoryData<CoreValue, string> Unsigned => new()
    {
        { uint.MaxValue, "4294967295" }, { -1, "overflow" }, { -1.0, "overflow" }, { "-1", "overflow" }, { 3e9, "3000000000" },
    };

    [Theory, MemberData(nameof(Unsigned))]
    public void Unsigned_integers_are_never_negative(CoreValue value, string expected) =>
        Assert.Equal(expected, Outcome(() => value.ToUInt32()));

    /// <summary>
    /// Words are read without regard to case or outer spaces, numbers by whether they differ from
    /// zero; a null text counts as false.
    /// </summary>
    public static TheoryData<CoreValue, string> Flags => new()
    {
        { " true ", "True" }, { "FALSE", "False" }, { "yes", "format" }, { 5, "True" }, { 0.0, "False" }, { NoText, "False" },
    };

    [Theory, MemberData(nameof(Flags))]
    public void Flags_read_from_words_and_numbers(CoreValue value, string expected) =>
        Assert.Equal(expected, Outcome(() => value.ToBoolean()));

    [Fact]
    public void Reals_read_alike_on_every_device()
    {
        var before = CultureInfo.CurrentCulture;
        // InvariantCulture is read-only, hence the clone. With the point as group separator, a
        // parser that followed the current culture would read "0.5" as 5.
        var german = (CultureInfo)CultureInfo.InvariantCulture.Clone();
        (german.NumberFormat.NumberDecimalSeparator, german.NumberFormat.NumberGroupSeparator) = (",", ".");
        CultureInfo.CurrentCulture = german;
        try
        {
            Assert.Equal(0.5, ((CoreValue)"0.5").ToReal());
            Assert.Equal("0.5", ((CoreValue)0.5).ToString());
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
    }

    [Fact]
    public void No_list_is_not_the_empty_list()
    {
        // A value of another kind gives null, just as a null list does; only a real empty array
        // comes back as an empty list.
        Assert.Null(((CoreValue)5).ToCoreIDs());
        Assert.Null(NoList.ToCoreIDs());
        Assert.Empty(((CoreValue)Array.Empty<CoreID>()).ToCoreIDs()!);
        Assert.NotEqual(NoList, Array.Empty<CoreID>());
    }

    /// <summary>
    /// Just one colon with a number after it is accepted. Anything else gives the empty category
    /// and 0, not an exception.
    /// </summary>
    [Theory]
    [InlineData("Card:12", "Card", 12)]
    [InlineData("Card:-3", "Card", -3)]
    [InlineData(":5", "", 5)]
    [InlineData("Card: 7", "Card", 7)]
    [InlineData("Card", "", 0)]
    [InlineData("Card:1:2", "", 0)]
    [InlineData("Card:x", "", 0)]
    public void Identities_read_from_text(string text, string category, int id) =>
        Assert.Equal(new CoreID(category, id), CoreID.FromCombined(text));

    /// <summary>
    /// Only the two expected exceptions become words; any other one passes through and fails the
    /// test.
    /// </summary>
    private static string Outcome<T>(Func<T> convert)
    {
        try
        {
            return convert()!.ToString()!;
        }
        catch (OverflowException)
        {
            return "overflow";
        }
        catch (FormatException)
        {
            return "format";
        }
    }
}
