/*
 * Holds a turn's actions and carries them to bytes and back. Pack writes a count byte before the
 * actions, and Unpack reads it first. The internal pair leaves the count to its caller, as
 * KSMultiLSActionList packs it into run bytes of its own.
 */
namespace Quorvex.Battle;

/// <summary>The actions of one turn, in the order in which they run.</summary>
public readonly struct KSLSActionList(List<KSLSAction> actions) : IPacked<KSLSActionList>
{
    /// <summary>More do not fit into a stored match, so nobody sends more at once.</summary>
    public const int MaxStored = 127;

    /// <summary>
    /// Null in a default value, which Count reads as an empty turn.
    /// </summary>
    private readonly List<KSLSAction>? actions = actions;

    public static KSLSActionList Empty => default;

    public int Count => this.actions?.Count ?? 0;
    public KSLSAction this[int index] => this.actions![index];

    public static void Pack(ByteWriter writer, KSLSActionList value)
    {
        // In an unchecked cast 256 would become 0 and leave its actions unread.
        if (value.Count > byte.MaxValue) throw new ArgumentException($"{value.Count} actions do not fit into a turn", nameof(value));
        writer.Byte((byte)value.Count);
        PackActions(writer, value);
    }

    public static KSLSActionList Unpack(ref ByteReader reader) => UnpackActions(ref reader, reader.Byte());

    internal static void PackActions(ByteWriter writer, KSLSActionList value)
    {
        for (var i = 0; i < value.Count; i++)
            KSLSAction.Pack(writer, value[i]);
    }

    internal static KSLSActionList UnpackActions(ref ByteReader reader, int count)
    {
        if (count == 0) return Empty;
        var actions = new List<KSLSAction>(count);
        for (; count > 0; count--)
            actions.Add(KSLSAction.Unpack(ref reader));
        return new(actions);
    }
}
