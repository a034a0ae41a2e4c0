namespace Quorvex.Battle;

/// <summary>The players of a match as server, record and replay hand them over, by seat.</summary>
public sealed class QXNetPlayerDataPack
{
    public List<QXNetPlayerData> Players { get; } = [];

    public static void Pack(ByteWriter writer, QXNetPlayerDataPack value) => throw new NotImplementedException("A set-up");
    public static QXNetPlayerDataPack Unpack(ref ByteReader reader) => throw new NotImplementedException("A set-up");
}

public sealed class QXNetPlayerData
{
    public int AccID { get; set; }
    public string Token { get; set; } = "";
    public string Name { get; set; } = "";
    public string GuildName { get; set; } = "";
    public string GuildIcon { get; set; } = "";
    public string GuildIconBackground { get; set; } = "";
    public int Level { get; set; }
    public int Trophy { get; set; }
    public KSGlobalEnum.RACE_TYPE Race { get; set; }
    public bool Subscribed { get; set; }
    public List<QXNetCardData> Deck { get; } = [];
}

/// <param name="SP">The special ability is on.</param>
public readonly record struct QXNetCardData(int ID, int Level, bool SP);
