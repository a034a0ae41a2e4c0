/*
 * Converts a match between its object, a byte form, Base64 text and the stored server record. Both
 * Read methods end in Check, so a record that they return has an accepted player count and enough
 * players. The byte form is four Int32 values followed by two parts, each behind its length, and
 * Write and the first Read must change together.
 */
namespace Quorvex.Battle;

/// <summary>A whole match as it is stored and sent: who played with what, the seed, and every turn.</summary>
public sealed record GameRecord
{
    public int PlayerCount { get; set; } = 2;
    public int MatchID { get; set; }
    public MatchType MatchType { get; set; }
    public int RandomSeed { get; set; }
    public QXNetPlayerDataPack Players { get; set; } = new();
    public List<KSLSActionList> Turns { get; set; } = [];

    /// <summary>Fails with an <see cref="InvalidDataException"/> before anything is made of a broken record.</summary>
    public static GameRecord Read(ReadOnlySpan<byte> bytes)
    {
        var reader = new ByteReader(bytes);
        // Initializers run in the order written, so this order is the format: moving a line here
        // without moving it in Write misreads the bytes.
        var record = new GameRecord
        {
            PlayerCount = reader.Int32(),
            MatchID = reader.Int32(),
            MatchType = (MatchType)reader.Int32(),
            RandomSeed = reader.Int32(),
            Players = ReadPlayers(reader.Bytes(reader.Count(1))),
            Turns = ReadTurns(reader.Bytes(reader.Count(1))),
        };
        record.Check();
        return record;
    }

    /// <summary>The server keeps a match as a record of the object store, with players and turns as Base64 texts.</summary>
    public static GameRecord Read(AutoGen.GameRecord stored)
    {
        // The texts are separate fields, so their parts carry no length in front. An empty turn
        // text stands for no turns and skips unpacking.
        var record = new GameRecord
        {
            PlayerCount = stored.PlayerCount,
            MatchID = stored.SerialNumber,
            MatchType = (MatchType)stored.GameType,
            RandomSeed = stored.RandomSeed,
            Players = ReadPlayers(Decode(stored.PlayerData)),
            Turns = stored.TurnData.Length == 0 ? [] : ReadTurns(Decode(stored.TurnData)),
        };
        record.Check();
        return record;
    }

    public static GameRecord FromBase64(string text) => Read(Decode(text));
    public string ToBase64() => Convert.ToBase64String(Write());

    public byte[] Write()
    {
        var writer = new ByteWriter(4096);
        writer.Int32(PlayerCount);
        writer.Int32(MatchID);
        writer.Int32((int)MatchType);
        writer.Int32(RandomSeed);
        WriteSized(writer, part => QXNetPlayerDataPack.Pack(part, Players));
        WriteSized(writer, part => KSMultiLSActionList.PackTurnData(part, Turns));
        return writer.Written.ToArray();
    }

    private void Check()
    {
        // Extra players pass, missing ones do not: a PlayerCount of 2 is accepted with three
        // entries and refused with one.
        if (PlayerCount is not (2 or QXBattlePlayerID.MaxPlayers) || Players.Players.Count < PlayerCount)
            throw new InvalidDataException($"a match of {PlayerCount} players with {Players.Players.Count} of them");
    }

    private static byte[] Decode(string text)
    {
        // Turns the format error into the exception that Check throws, so callers handle one type
        // for both.
        try { return Convert.FromBase64String(text); }
        catch (FormatException error) { throw new InvalidDataException("a game record is no Base64 text", error); }
    }

    private static QXNetPlayerDataPack ReadPlayers(ReadOnlySpan<byte> bytes)
    {
        var reader = new ByteReader(bytes);
        return QXNetPlayerDataPack.Unpack(ref reader);
    }

    private static List<KSLSActionList> ReadTurns(ReadOnlySpan<byte> bytes)
    {
        var reader = new ByteReader(bytes);
        return KSMultiLSActionList.UnpackTurnData(ref reader);
    }

    /// <summary>
    /// The length comes first but is known only after packing, hence the separate writer: a part of
    /// 10 bytes becomes the Int32 10 and then those bytes.
    /// </summary>
    private static void WriteSized(ByteWriter writer, Action<ByteWriter> write)
    {
        var part = new ByteWriter(1024);
        write(part);
        writer.Int32(part.Length);
        writer.Bytes(part.Written);
    }
}
