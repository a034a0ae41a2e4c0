namespace Quorvex.Server;

/// <summary>What belongs to the player, and the time.</summary>
public sealed partial class Session
{
    private void NetGetPlayerInfo() => Down.NetGetPlayerInfoAck.Send(Net, Me.ID, Everything);

    private void NetGetPlayerUpdateInfo(int account)
    {
        if (account != Me.ID) Refuse(ErrorCode.ERROR_UNAUTHORIZED);
        else Down.NetGetPlayerUpdateInfoAck.Send(Net, Me.ID, Everything);
    }

    private void NetGetServerTimestamp() => Down.NetGetServerTimestampAck.Send(Net, Now);

    private void NetPing() => Down.NetPong.Send(Net);
}
