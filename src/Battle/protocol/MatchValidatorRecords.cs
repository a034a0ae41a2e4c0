namespace Quorvex.Battle;

/// <summary>A whole match for a client that checks matches of others.</summary>
public sealed class MatchValidatorRequest : IWireRecord
{
    public int MatchID;
    public int MatchType;
    public int RandomSeed;
    public int PlayerCount;
    public QXNetPlayerDataPack PlayerData = new();
    public ActionPack TurnData = new();

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.F(ref MatchID);
        io.F(ref MatchType);
        io.F(ref RandomSeed);
        io.F(ref PlayerCount);
        io.F(ref PlayerData);
        io.F(ref TurnData);
    }
}

/// <summary>The turns of a whole match, without its number.</summary>
public sealed class ActionPack : IPacked<ActionPack>
{
    public List<KSLSActionList> Turns { get; init; } = [];

    public static void Pack(ByteWriter writer, ActionPack value) => KSMultiLSActionList.PackTurnData(writer, value.Turns);
    public static ActionPack Unpack(ref ByteReader reader) => new() { Turns = KSMultiLSActionList.UnpackTurnData(ref reader) };
}

/// <summary>An action that should not have been possible.</summary>
public struct MatchValidatorResult : IWireRecord
{
    public KSLSAction.InvSig Sig;
    public int PlayerID;
    public int DetectedTurn;

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.F(ref Sig);
        io.F(ref PlayerID);
        io.F(ref DetectedTurn);
    }
}
