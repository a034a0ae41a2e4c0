namespace Quorvex.Battle;

/// <summary>The players of a match as server, record and replay hand them over, by seat.</summary>
public sealed class QXNetPlayerDataPack : IPacked<QXNetPlayerDataPack>
{
    private const int LeastPlayerBytes = 31;

    public List<QXNetPlayerData> Players { get; init; } = [];

    public static void Pack(ByteWriter writer, QXNetPlayerDataPack value)
    {
        writer.Int32(value.Players.Count);
        foreach (var player in value.Players)
            QXNetPlayerData.Pack(writer, player);
    }

    public static QXNetPlayerDataPack Unpack(ref ByteReader reader)
    {
        var pack = new QXNetPlayerDataPack();
        for (var count = reader.Count(LeastPlayerBytes); count > 0; count--)
            pack.Players.Add(QXNetPlayerData.Unpack(ref reader));
        return pack;
    }
}
