namespace Quorvex;

/// <summary>Where to connect for a match or a service, and how to introduce oneself there.</summary>
public record struct QXNetGameServerInfo(string Host, int Port, string Token = "", int MatchID = 0, ErrorCode ResponseCode = ErrorCode.SUCCEED) : IPacked<QXNetGameServerInfo>
{
    /// <summary>What the client is connected to once it got there. Not on the wire: whoever connects sets it.</summary>
    public ConnectionStatus Status { get; set; }

    public static QXNetGameServerInfo Unpack(ref ByteReader reader) =>
        new(reader.Str(), reader.Int32(), reader.Str(), reader.Int32(), (ErrorCode)reader.Int32());

    public static void Pack(ByteWriter writer, QXNetGameServerInfo value)
    {
        writer.Str(value.Host);
        writer.Int32(value.Port);
        writer.Str(value.Token);
        writer.Int32(value.MatchID);
        writer.Int32((int)value.ResponseCode);
    }
}
