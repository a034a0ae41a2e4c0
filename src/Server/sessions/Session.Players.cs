namespace Quorvex.Server;

/// <summary>Other players: their profiles, and who stands where.</summary>
public sealed partial class Session
{
    private void NetGetPlayerDetail(int account)
    {
        if (world.Find(account) is not { } other)
        {
            Refuse(ErrorCode.ERROR_ACCOUNT_NOT_FOUND);
            return;
        }
        var sync = Sync();
        foreach (var record in Views.Deck(other))
            sync.UpdateList.TryAdd(record.ID, record);
        Down.NetGetPlayerDetailAck.Send(Net, ErrorCode.SUCCEED, new() { View = Views.Profile(other, world.Boards.PlaceOf(other)) }, sync);
    }

    private void NetLeaderboardGet(ELeaderboardType type, ELeaderboardLocation location)
    {
        if (Enum.IsDefined(type)) Down.NetLeaderboardGetAck.Send(Net, world.Boards.Get(type, location, Me));
        else Refuse(ErrorCode.ERROR_INVALID_PARAMS);
    }
}
