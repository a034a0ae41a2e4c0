namespace Quorvex.Battle;

/// <summary>Consecutive turns of a match: all of a record's, or those that a resumed match is behind.</summary>
public sealed record KSMultiLSActionList(int MatchID, List<KSLSActionList> MultiActionList) : IPacked<KSMultiLSActionList>
{
    private const byte End = 0x80;

    public static void Pack(ByteWriter writer, KSMultiLSActionList value)
    {
        writer.Int32(value.MatchID);
        PackTurnData(writer, value.MultiActionList);
    }

    public static KSMultiLSActionList Unpack(ref ByteReader reader) => new(reader.Int32(), UnpackTurnData(ref reader));

    /// <summary>
    /// Most turns are empty, so they are counted: a byte up to 127 is a turn of that many actions, one above 128 stands for
    /// that many empty turns, less 128.
    /// </summary>
    public static void PackTurnData(ByteWriter writer, List<KSLSActionList> turns)
    {
        if (turns.Exists(turn => turn.Count > KSLSActionList.MaxStored))
            throw new ArgumentException("[KSMultiLSActionList.Pack] count of action over limits", nameof(turns));
        if (turns.Count > ushort.MaxValue) throw new ArgumentException($"{turns.Count} turns are no match", nameof(turns));
        writer.UInt16((ushort)turns.Count);
        var empty = 0;
        foreach (var turn in turns)
        {
            if (empty == KSLSActionList.MaxStored || (empty > 0 && turn.Count > 0))
            {
                writer.Byte((byte)(End | empty));
                empty = 0;
            }
            if (turn.Count == 0)
            {
                empty++;
                continue;
            }
            writer.Byte((byte)turn.Count);
            KSLSActionList.PackActions(writer, turn);
        }
        if (empty > 0) writer.Byte((byte)(End | empty));
        writer.Byte(End);
    }

    /// <summary>The leading count is a hint only; the data says how many turns there are.</summary>
    public static List<KSLSActionList> UnpackTurnData(ref ByteReader reader)
    {
        var turns = new List<KSLSActionList>(reader.UInt16());
        while (reader.Byte() is var run && run != End)
        {
            if ((run & End) == 0) turns.Add(KSLSActionList.UnpackActions(ref reader, run));
            else turns.AddRange(Enumerable.Repeat(KSLSActionList.Empty, run & ~End));
            // A few bytes can announce millions.
            if (turns.Count > ushort.MaxValue) throw new InvalidDataException("more turns than any match has");
        }
        return turns;
    }
}
