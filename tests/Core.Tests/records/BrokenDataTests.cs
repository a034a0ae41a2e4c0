/*
 * Feeds cut, altered and repeated bytes to the sheet loader and the message unpacker and checks
 * that they are read or refused in the expected way. The sound inputs are one sheet, built once
 * for the class, and one message packed inside its test; Damage overwrites four bytes at a time in
 * copies of them and bounds what each read allocates. The loader refuses by returning false, the
 * unpacker by throwing InvalidDataException, so the tests check the two differently. xUnit makes a
 * new instance for each test, so the instance store starts out loaded with the sound sheet.
 */
using System.Buffers.Binary;

namespace Core.Tests;

/// <summary>Whatever stands in a file or a message, it is read, or refused with the one error, and never costs much memory.</summary>
public class BrokenDataTests
{
    /// <summary>
    /// Bound for one call of the read action. A count of 0x00FF_FFFF (16,777,215) taken at its word
    /// would break it even at one byte an element.
    /// </summary>
    private const int AllowedBytes = 1 << 20;

    private static readonly SchemaFile Catalogue = SchemaFile.Parse("""
        record Town
          Arena int
          Title text = "none"
          Size real
          Open flag
          Cards ids Card
        record Card
          Rarity int
        """);

    /// <summary>
    /// Static fields are initialised in textual order, so this must stay below Catalogue.
    /// </summary>
    private static readonly byte[] Sheet = TestStore.Sheet(Catalogue,
        ("Town", 1, [("Title", "Ash"), ("Cards", new CoreID[] { new("Card", 5), new("Town", 6) })]),
        ("Town", 2, [("Arena", 4), ("Size", 0.5)]),
        ("Card", 5, [("Rarity", 2)]));

    private readonly CoreObjectProxyManager store = TestStore.Load(Sheet);

    /// <summary>
    /// TestStore.Load leaves a LogError that fails the test, so it is replaced once the sound sheet
    /// is in and refusals are expected.
    /// </summary>
    public BrokenDataTests() => store.LogError = _ => { };

    [Fact]
    public void Sheets_cut_anywhere_are_refused()
    {
        for (var length = 0; length < Sheet.Length; length++)
        {
            // A fresh store and a loaded one must both refuse, since loading over known objects is
            // a case of its own.
            Assert.False(new CoreObjectProxyManager { LogError = _ => { } }.loadBinary(Sheet.AsSpan(0, length)));
            Assert.False(store.loadBinary(Sheet.AsSpan(0, length)));
        }
    }

    [Fact]
    public void Sheets_with_any_number_changed_are_read_or_refused() =>
        Damage(Sheet, bytes =>
        {
            var store = new CoreObjectProxyManager { LogError = _ => { } };
            // The arguments run from left to right, so loaded is read after the attempt. This
            // holds for a fresh store only: a store loaded earlier stays loaded when a sheet is
            // refused.
            Assert.Equal(store.loadBinary(bytes), store.loaded);
            this.store.loadBinary(bytes);
        });

    /// <summary>Each byte that is no text is read as a sign of three.</summary>
    [Fact]
    public void Texts_that_grow_when_they_are_read_do_no_harm()
    {
        var sheet = TestStore.Sheet(SchemaFile.Parse($"""
            record Town
              Title text = "{new string('x', 30_000)}"
            """), ("Town", 1, []));
        // 0xFF is never valid in UTF-8 and decodes to U+FFFD, which takes three bytes: 30,000
        // bytes become 90,000 when encoded again, more than a two-byte length can count. The test
        // passes if nothing is thrown.
        new CoreObjectProxyManager { LogError = _ => { } }.loadBinary([.. sheet.Select(part => part == 'x' ? (byte)0xFF : part)]);
    }

    [Fact]
    public void Messages_cut_or_changed_anywhere_are_read_or_refused()
    {
        var delta = new MultiCoreObjectProxySync();
        delta.UpdateList.Add(new("Town", 1), store.getCoreObject("Town", 1)!);
        delta.SyncList.Add(new(new("Card", 5), [new("Rarity", 3), new("List", new CoreID[] { new("Card", 1) }), new("Text", "ab")]));
        var writer = new ByteWriter();
        MultiCoreObjectProxySync.Pack(writer, delta);
        var message = writer.Written.ToArray();

        for (var length = 0; length < message.Length; length++)
            Assert.Throws<InvalidDataException>(() => Unpack(message[..length]));
        // A changed message may still be well formed, so both outcomes pass; an exception of
        // another type escapes the catch and fails the test.
        Damage(message, bytes =>
        {
            try
            {
                Unpack(bytes);
            }
            catch (InvalidDataException)
            {
                // refused
            }
        });
    }

    /// <summary>
    /// Each pair has equal lengths, so the length prefixes stay true and only the repetition can be
    /// at fault. The third pair is an identity, a field count of 5 and the first field name: it
    /// turns Town 2 into a second Town 1.
    /// </summary>
    public static TheoryData<string, string> Repeats => new()
    {
        { "Town", "Card" }, { "Arena", "Title" }, { "\u0002\0\0\0\u0005\0\0\0\u0005\0Arena", "\u0001\0\0\0\u0005\0\0\0\u0005\0Arena" },
    };

    [Theory, MemberData(nameof(Repeats))]
    public void Names_and_identities_stand_once_in_a_sheet(string original, string repeated)
    {
        // Latin-1 maps each byte to the character of the same number and back, so bytes can be
        // replaced as text without loss.
        var text = System.Text.Encoding.Latin1.GetString(Sheet);
        Assert.Contains(original, text);
        Assert.False(store.loadBinary(System.Text.Encoding.Latin1.GetBytes(text.Replace(original, repeated))));
    }

    private void Unpack(byte[] bytes)
    {
        var reader = new ByteReader(bytes);
        MultiCoreObjectProxySync.Unpack(ref reader, store);
    }

    /// <summary>Puts extreme and slightly wrong numbers at every place in turn.</summary>
    private static void Damage(byte[] sound, Action<byte[]> read)
    {
        for (var place = 0; place <= sound.Length - 4; place++)
        {
            var original = BinaryPrimitives.ReadInt32LittleEndian(sound.AsSpan(place));
            foreach (var number in (int[])[original + 1, original - 1, 0, -1, int.MinValue, int.MaxValue, 0x00FF_FFFF, 0x0000_FFFF])
            {
                var bytes = sound.ToArray();
                BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(place), number);
                // Taken after the copy is made, so that only the read itself is counted.
                var before = GC.GetAllocatedBytesForCurrentThread();
                read(bytes);
                Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, AllowedBytes);
            }
        }
    }
}
