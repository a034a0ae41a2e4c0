/*
 * Carries one player's account data and deck into a battle, and turns them into bytes and back.
 * Pack and Unpack agree only through the order of their calls, so a field added to one must go to
 * the same place in the other. Unpack takes levels from 1 to 100, for player and cards alike; any
 * other throws InvalidDataException and no player comes back.
 */
namespace Quorvex.Battle;

public sealed class QXNetPlayerData : IPacked<QXNetPlayerData>
{
    /// <summary>
    /// A card is two Int32 of 4 bytes and a Bool of 1, so 4 + 4 + 1 = 9; this must change with what
    /// Pack writes for a card.
    /// </summary>
    private const int CardBytes = 9, HighestLevel = 100;

    public int AccID { get; set; }
    public string Name { get; set; } = "";
    public string GuildName { get; set; } = "";
    public string GuildIcon { get; set; } = "";
    public string GuildIconBackground { get; set; } = "";
    public int Level { get; set; }
    public int Trophy { get; set; }
    public KSGlobalEnum.RACE_TYPE Race { get; set; }
    public bool Subscribed { get; set; }
    public List<QXNetCardData> Deck { get; init; } = [];

    public static void Pack(ByteWriter writer, QXNetPlayerData value)
    {
        writer.Int32(value.AccID);
        // The place of the token that opens the seat: opponents and spectators get this too, so it stays empty.
        writer.Str("");
        writer.Str(value.Name);
        writer.Str(value.GuildName);
        writer.Str(value.GuildIcon);
        writer.Str(value.GuildIconBackground);
        writer.Int32(value.Level);
        writer.Int32(value.Trophy);
        writer.Int32((int)value.Race);
        writer.Bool(value.Subscribed);
        writer.Int32(value.Deck.Count);
        foreach (var card in value.Deck)
        {
            writer.Int32(card.ID);
            writer.Int32(card.Level);
            writer.Bool(card.SP);
        }
    }

    public static QXNetPlayerData Unpack(ref ByteReader reader)
    {
        var accID = reader.Int32();
        // Steps over the empty string that Pack writes second; without this read Name would take
        // it and the later fields would shift.
        reader.Str();
        // An initializer runs in the order written, so these lines must keep the order of the
        // stream.
        var player = new QXNetPlayerData
        {
            AccID = accID,
            Name = reader.Str(),
            GuildName = reader.Str(),
            GuildIcon = reader.Str(),
            GuildIconBackground = reader.Str(),
            Level = ReadLevel(ref reader),
            Trophy = reader.Int32(),
            Race = (KSGlobalEnum.RACE_TYPE)reader.Int32(),
            Subscribed = reader.Bool(),
        };
        for (var count = reader.Count(CardBytes); count > 0; count--)
            player.Deck.Add(new(reader.Int32(), ReadLevel(ref reader), reader.Bool()));
        return player;
    }

    /// <summary>Strength grows with powers of the level: a broken one would take the battle minutes to reckon.</summary>
    private static int ReadLevel(ref ByteReader reader) => reader.Int32() is >= 1 and <= HighestLevel and var level
        ? level : throw new InvalidDataException("nobody has such a level");
}

/// <param name="SP">The special ability is on.</param>
public readonly record struct QXNetCardData(int ID, int Level, bool SP);
