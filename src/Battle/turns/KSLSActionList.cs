namespace Quorvex.Battle;

/// <summary>The actions of one turn, in the order in which they run.</summary>
public readonly struct KSLSActionList(List<KSLSAction> actions)
{
    private readonly List<KSLSAction>? _actions = actions;

    public static KSLSActionList Empty => default;

    public int Count => _actions?.Count ?? 0;
    public KSLSAction this[int index] => _actions![index];

    public static void Pack(ByteWriter writer, KSLSActionList value) => throw new NotImplementedException("B turns");
    public static KSLSActionList Unpack(ref ByteReader reader) => throw new NotImplementedException("B turns");
}

/// <summary>Consecutive turns of a match: all of a record's, or those that a resumed match is behind.</summary>
public sealed record KSMultiLSActionList(int MatchID, List<KSLSActionList> MultiActionList)
{
    public static void Pack(ByteWriter writer, KSMultiLSActionList value) => throw new NotImplementedException("B turns");
    public static KSMultiLSActionList Unpack(ref ByteReader reader) => throw new NotImplementedException("B turns");
    public static void PackTurnData(ByteWriter writer, List<KSLSActionList> turns) => throw new NotImplementedException("B turns");
    public static List<KSLSActionList> UnpackTurnData(ref ByteReader reader) => throw new NotImplementedException("B turns");
}
