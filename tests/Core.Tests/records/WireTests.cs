/*
 * Compares what is written with bytes spelled out in hex, so a changed layout fails here even when
 * writer and reader still agree with each other. Numbers are little-endian, texts begin with a
 * two-byte count of their UTF-8 bytes, and lists begin with a four-byte count. Tagged values, the
 * sheet and the date are also read back.
 */
namespace Core.Tests;

/// <summary>The bytes that other programs and stored files hold.</summary>
public class WireTests
{
    /// <summary>
    /// The first four bytes tell the type and the value follows; null is the tag alone. The text
    /// "äb" has length 3, because ä takes two bytes.
    /// </summary>
    public static TheoryData<CoreValue, string> Tagged => new()
    {
        { 5, "01000000 05000000" },
        { uint.MaxValue, "02000000 FFFFFFFF" },
        { 0.5, "03000000 000000000000E03F" },
        { "äb", "04000000 0300 C3A462" },
        { true, "05000000 01" },
        { CoreValue.Null, "00000000" },
        { new CoreID[] { new("Card", 7), new("", -1) }, "08000000 02000000 0400 43617264 07000000 0000 FFFFFFFF" },
    };

    [Theory, MemberData(nameof(Tagged))]
    public void Tagged_values(CoreValue value, string hex)
    {
        var writer = new ByteWriter();
        CoreValue.write(writer, value);
        Assert.Equal(Bytes(hex), writer.Written.ToArray());
        var reader = new ByteReader(writer.Written);
        Assert.Equal(value, CoreValue.read(ref reader));
        Assert.Equal(0, reader.Remaining);
    }

    [Fact]
    public void A_data_sheet()
    {
        var catalogue = SchemaFile.Parse("record Town\n  Arena int\n  Cards ids Town\n");
        var sheet = TestStore.Sheet(catalogue, ("Town", 3, [("Arena", 9), ("Cards", new CoreID[] { new("Town", 5) })]));

        // Field descriptions come first and give each type, so a record's values follow their
        // names without a tag: Arena is just 09000000. Each run of 46 zeros is 23 bytes.
        Assert.Equal(
            Bytes("01000000" // sections
                + "0400 546F776E 00000000 00000000 00000000 00000000 02000000" // Town, two fields
                + "0500 4172656E61 01000000 00000000 0000" + new string('0', 46) + "01000000 00000000 00000000"
                + "0500 4361726473 08000000 00000000 0400 546F776E" + new string('0', 46) + "08000000 00000000 00000000"
                + "01000000 0400 546F776E 03000000 02000000" // one record
                + "0500 4172656E61 09000000"
                + "0500 4361726473 01000000 0000 05000000"), // the category is left out and comes back
            sheet);
        // The category left out of the record is restored from the field's description on loading.
        Assert.Equal([new("Town", 5)], TestStore.Load(sheet).getCoreObject("Town", 3)!.getAttribute("Cards").ToCoreIDs()!);
    }

    [Fact]
    public void A_field_change()
    {
        var delta = new MultiCoreObjectProxySync();
        delta.SyncList.Add(new(new("Account", 12), [new("Diamond", 100)]));
        var writer = new ByteWriter();
        MultiCoreObjectProxySync.Pack(writer, delta);
        // The leading zero is the count of whole records, the 1 after it the count of changes.
        // Unlike in a data sheet, the value carries its tag: 01000000, then 64000000 for 100.
        Assert.Equal(
            Bytes("00000000 01000000 0700 4163636F756E74 0C000000 01000000 0700 4469616D6F6E64 01000000 64000000"),
            writer.Written.ToArray());
    }

    [Fact]
    public void A_date()
    {
        var (writer, date) = (new ByteWriter(), new DateTime(2026, 2, 3, 14, 5, 6));
        writer.F(ref date);
        // The date is a text of 19 characters, hence 0x13. In C# the escape \0 takes no further
        // digits, so 2026 after it is plain text.
        Assert.Equal("\u0013\02026-02-03 14:05:06", System.Text.Encoding.ASCII.GetString(writer.Written));
        Assert.Equal(date, Read(writer));
        writer = new();
        // This is a well-formed text but no date, and it is refused with the same exception as
        // broken bytes.
        writer.Str("soon");
        Assert.Throws<InvalidDataException>(() => Read(writer));

        static DateTime Read(ByteWriter bytes)
        {
            var reader = new ByteReader(bytes.Written);
            return Codec<DateTime>.Wire.Read(ref reader);
        }
    }

    [Fact]
    public void A_text_too_long_writes_nothing()
    {
        var writer = new ByteWriter();
        writer.Str(new string('a', 65_535));
        // The limit counts bytes, not characters: 32,768 times ä makes 65,536, one more than two
        // bytes can hold. The length stays at 2 + 65,535, so a refused text leaves no half-written
        // prefix.
        Assert.Throws<ArgumentException>(() => writer.Str(new string('ä', 32_768)));
        Assert.Equal(65_537, writer.Length);
    }

    private static byte[] Bytes(string hex) => Convert.FromHexString(hex.Replace(" ", ""));
}
