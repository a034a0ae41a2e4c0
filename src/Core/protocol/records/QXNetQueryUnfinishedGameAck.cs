namespace Quorvex;

/// <summary>
/// Where the player's running match goes on. The match stands before the token here, unlike in
/// <see cref="QXNetGameServerInfo"/>.
/// </summary>
public struct QXNetQueryUnfinishedGameAck() : IWireRecord
{
    public string Host = "";
    public int Port;
    public int MatchID;
    public string Token = "";
    public ErrorCode ResponseCode;

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.F(ref Host);
        io.F(ref Port);
        io.F(ref MatchID);
        io.F(ref Token);
        io.F(ref ResponseCode);
    }
}
