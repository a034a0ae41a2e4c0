namespace Quorvex.Battle;

/// <summary>A seat of a battle. Seats 0 and 2 play on side 0, seats 1 and 3 on side 1.</summary>
public readonly struct QXBattlePlayerID(byte side, byte indexOfSide) : IEquatable<QXBattlePlayerID>, IPacked<QXBattlePlayerID>
{
    public const int MaxPlayers = 4;

    public QXBattlePlayerID(int index) : this((byte)(index & 1), (byte)(index >> 1 & 1)) { }

    public static QXBattlePlayerID Default => default;

    public byte Side { get; } = side;
    public byte IndexOfSide { get; } = indexOfSide;
    public byte Index => (byte)(Side & 1 | (IndexOfSide & 1) << 1);

    /// <summary>The seat facing this one.</summary>
    public QXBattlePlayerID Opponent => new((byte)(Side ^ 1), IndexOfSide);

    /// <summary>The other seat of the side. In a match of two nobody sits there.</summary>
    public QXBattlePlayerID Partner => new(Side, (byte)(IndexOfSide ^ 1));

    public static void Pack(ByteWriter writer, QXBattlePlayerID id) => writer.Byte(id.Index);
    public static QXBattlePlayerID Unpack(ref ByteReader reader) => new(reader.Byte());

    public static bool operator ==(QXBattlePlayerID a, QXBattlePlayerID b) => a.Index == b.Index;
    public static bool operator !=(QXBattlePlayerID a, QXBattlePlayerID b) => a.Index != b.Index;
    public bool Equals(QXBattlePlayerID other) => Index == other.Index;
    public override bool Equals(object? obj) => obj is QXBattlePlayerID other && Equals(other);
    public override int GetHashCode() => Index;
    public override string ToString() => $"seat {Index}";
}
