namespace Quorvex.Battle;

/// <summary>A whole match as it is stored and sent: who played with what, the seed, and every turn.</summary>
public sealed class GameRecord
{
    public int PlayerCount { get; set; }
    public int MatchID { get; set; }
    public MatchType MatchType { get; set; }
    public int RandomSeed { get; set; }
    public QXNetPlayerDataPack Players { get; set; } = new();
    public List<KSLSActionList> Turns { get; set; } = [];

    /// <summary>Fails with an <see cref="InvalidDataException"/> before anything is made of a broken record.</summary>
    public static GameRecord Read(ReadOnlySpan<byte> bytes) => throw new NotImplementedException("A set-up");
    public byte[] Write() => throw new NotImplementedException("A set-up");
}
