namespace Quorvex.Server;

/// <summary>The way into a match.</summary>
public sealed partial class Session
{
    private void NetQueryUnfinishedGame(int match, int version) => Refuse(ErrorCode.ERROR_DATA_NOT_FOUND);
}
