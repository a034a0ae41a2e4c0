/*
 * Carries one typed field value between the program, its text and its binary form. The implicit
 * operators choose the type and pack the payload into a number or a reference, and the To methods
 * convert it on request, throwing when the content does not fit. write puts a type code before the
 * payload and read uses that code to choose the decoder; readWithType and writeWithoutType serve
 * callers that know the type from elsewhere. Equality goes by type and content, so the markers
 * kept in the reference never count.
 */
using System.Globalization;

namespace Quorvex;

/// <summary>The value of one field of a record. Numbers and flags are held without boxing.</summary>
public readonly struct CoreValue : IEquatable<CoreValue>
{
    /// <summary>The codes stand in the data sheet and in sync messages.</summary>
    public enum Type { Null = 0, Int = 1, UInt = 2, Real = 3, String = 4, Boolean = 5, CoreIDs = 8 }

    /// <summary>
    /// The held object is what makes this value present: default(CoreValue) has the same type but
    /// holds nothing, and so stands for a missing field. Equals ignores the difference, so test
    /// IsPresent to tell them apart.
    /// </summary>
    public static readonly CoreValue Null = new(Type.Null, 0, new object());

    /// <summary>
    /// Compared by reference in ToString alone; the number beside it is an ordinary double.
    /// </summary>
    private static readonly object SinglePrecision = new();

    /// <summary>
    /// An int, a uint, a flag as 0 or 1, or the bits of a double. It stays 0 for strings and lists,
    /// so that Equals can compare it whatever the type.
    /// </summary>
    private readonly long number;
    /// <summary>
    /// The string or the list; for a real, the single precision mark or nothing; for Null, the
    /// object that marks it as present.
    /// </summary>
    private readonly object? held;

    private CoreValue(Type type, long number, object? held) => (this.type, this.number, this.held) = (type, number, held);

    public static implicit operator CoreValue(int value) => new(Type.Int, value, null);
    public static implicit operator CoreValue(uint value) => new(Type.UInt, value, null);
    /// <summary>
    /// The bits are stored, not a rounded number, so Equals compares bits: NaN equals itself, while
    /// 0.0 and -0.0 differ.
    /// </summary>
    public static implicit operator CoreValue(double value) => new(Type.Real, BitConverter.DoubleToInt64Bits(value), null);
    /// <summary>
    /// A null string keeps the type String: isNull is true for it, yet it counts as present and
    /// differs from Null.
    /// </summary>
    public static implicit operator CoreValue(string? value) => new(Type.String, 0, value);
    public static implicit operator CoreValue(bool value) => new(Type.Boolean, value ? 1 : 0, null);
    public static implicit operator CoreValue(CoreID[]? value) => new(Type.CoreIDs, 0, value);

    /// <summary>A real that came in single precision: its text shows no more digits than it has.</summary>
    public static CoreValue FromSingle(float value) => new(Type.Real, BitConverter.DoubleToInt64Bits(value), SinglePrecision);

    public Type type { get; }
    public bool isNull => type == Type.Null || (type is Type.String or Type.CoreIDs && held is null);

    /// <summary>
    /// Boxes the number in its own type, so a cast must name that type: a UInt unboxes as uint, not
    /// as int.
    /// </summary>
    public object? rawValue => type switch
    {
        Type.Int => (int)number,
        Type.UInt => (uint)number,
        Type.Real => Real,
        Type.Boolean => number != 0,
        Type.String or Type.CoreIDs => held,
        _ => null,
    };

    /// <summary>Tells a value, be it <see cref="Null"/>, from the place of a field that a record does not have.</summary>
    internal bool IsPresent => type != Type.Null || held is not null;

    private double Real => BitConverter.Int64BitsToDouble(number);

    /// <summary>
    /// A UInt above int.MaxValue throws an OverflowException instead of wrapping. Reals round to
    /// the nearest integer, halves to the even one: 2.5 gives 2 and 3.5 gives 4. Text that is no
    /// integer throws, the empty text too, but a null string, a list or Null gives 0.
    /// </summary>
    public int ToInt32() => type switch
    {
        Type.Int or Type.Boolean => (int)number,
        Type.UInt => checked((int)number),
        Type.Real => Convert.ToInt32(Real),
        Type.String when held is string text => int.Parse(text, NumberStyles.Integer, CultureInfo.InvariantCulture),
        _ => 0,
    };

    /// <summary>
    /// The checked cast makes a negative Int throw: -1 does not become 4294967295.
    /// </summary>
    public uint ToUInt32() => type switch
    {
        Type.Int or Type.UInt or Type.Boolean => checked((uint)number),
        Type.Real => Convert.ToUInt32(Real),
        Type.String when held is string text => uint.Parse(text, NumberStyles.Integer, CultureInfo.InvariantCulture),
        _ => 0,
    };

    /// <summary>
    /// Text may have group separators, in invariant form: "1,234.5" gives 1234.5.
    /// </summary>
    public double ToReal() => type switch
    {
        Type.Real => Real,
        Type.Int or Type.UInt or Type.Boolean => number,
        Type.String when held is string text =>
            double.Parse(text, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture),
        _ => 0,
    };

    /// <summary>
    /// Text must be "True" or "False" in any case; "1" throws, although the number 1 is true.
    /// </summary>
    public bool ToBoolean() => type switch
    {
        Type.Boolean or Type.Int or Type.UInt => number != 0,
        Type.Real => Real != 0,
        Type.String when held is string text => bool.Parse(text),
        _ => false,
    };

    /// <summary>
    /// Independent of the culture, so that ToInt32 and ToReal can parse the text of a number again.
    /// 0.1f widened to double would show as 0.100000001490116 with G15; G7 gives 0.1.
    /// </summary>
    public override string ToString() => type switch
    {
        Type.String => (string?)held ?? "",
        Type.Int or Type.UInt => number.ToString(CultureInfo.InvariantCulture),
        Type.Real => Real.ToString(ReferenceEquals(held, SinglePrecision) ? "G7" : "G15", CultureInfo.InvariantCulture),
        Type.Boolean => number != 0 ? "True" : "False",
        _ => "",
    };

    /// <summary>The list itself, not a copy: replace it, never change it. No list is not the empty list.</summary>
    public CoreID[]? ToCoreIDs() => type == Type.CoreIDs ? (CoreID[]?)held : null;

    /// <summary>Reads a value behind its type code.</summary>
    public static CoreValue read(ref ByteReader reader) => readWithType(ref reader, (Type)reader.Int32());

    /// <summary>
    /// Each result passes through the implicit operator of its type, which sets the type code. Null
    /// and unknown codes take no bytes and give Null.
    /// </summary>
    public static CoreValue readWithType(ref ByteReader reader, Type type) => type switch
    {
        Type.Int => reader.Int32(),
        Type.UInt => reader.UInt32(),
        Type.Real => reader.Double(),
        Type.String => reader.Str(),
        Type.Boolean => reader.Bool(),
        Type.CoreIDs => readCoreIDs(ref reader),
        _ => Null,
    };

    public static void write(ByteWriter writer, CoreValue value)
    {
        writer.Int32((int)value.type);
        writeWithoutType(writer, value);
    }

    /// <summary>
    /// The reader must learn the type elsewhere, as nothing here records it. A null string is
    /// written as the empty one and a null list as count 0, so both come back as empty, not null.
    /// </summary>
    public static void writeWithoutType(ByteWriter writer, CoreValue value)
    {
        switch (value.type)
        {
            case Type.Int: writer.Int32((int)value.number); break;
            case Type.UInt: writer.UInt32((uint)value.number); break;
            case Type.Real: writer.Double(value.Real); break;
            case Type.String: writer.Str(value.ToString()); break;
            case Type.Boolean: writer.Bool(value.number != 0); break;
            case Type.CoreIDs: writeCoreIDs(writer, value.ToCoreIDs()); break;
        }
    }

    /// <summary>Reads a list of identities; those without a category get the given one.</summary>
    public static CoreID[] readCoreIDs(ref ByteReader reader, string refCategory = "")
    {
        var count = reader.Count(leastBytesEach: 6);
        if (count == 0) return [];
        var list = new CoreID[count];
        for (var i = 0; i < count; i++)
        {
            var id = CoreID.read(ref reader, refCategory);
            // Undoes the omission made by writeCoreIDs, so both sides must pass the same
            // refCategory. With "Item" on both, Item 5 travels without its category and is Item 5
            // again here.
            list[i] = id.Category.Length == 0 ? new(refCategory, id.ID) : id;
        }
        return list;
    }

    /// <summary>Writes a list of identities, leaving out the category that the reader gives back.</summary>
    public static void writeCoreIDs(ByteWriter writer, CoreID[]? list, string refCategory = "")
    {
        list ??= [];
        writer.Int32(list.Length);
        foreach (var id in list)
            CoreID.write(writer, id.Category == refCategory ? new("", id.ID) : id);
    }

    /// <summary>Equal values of equal types; lists are compared item by item.</summary>
    public bool Equals(CoreValue other) =>
        type == other.type && number == other.number && type switch
        {
            Type.String => (string?)held == (string?)other.held,
            Type.CoreIDs => (held is null) == (other.held is null) && ToCoreIDs().AsSpan().SequenceEqual(other.ToCoreIDs()),
            _ => true,
        };

    public override bool Equals(object? obj) => obj is CoreValue other && Equals(other);
    /// <summary>
    /// Lists add nothing to the hash, since equal lists can be different arrays and must hash
    /// alike. The single precision mark is left out for the same reason: Equals ignores it.
    /// </summary>
    public override int GetHashCode() => HashCode.Combine(type, number, held as string);
    public static bool operator ==(CoreValue left, CoreValue right) => left.Equals(right);
    public static bool operator !=(CoreValue left, CoreValue right) => !left.Equals(right);
}
