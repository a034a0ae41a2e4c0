namespace Quorvex.Game;

/// <summary>What the team learns of how players get on.</summary>
public static partial class QXClient
{
    /// <summary>Nobody waits for an answer, and without a connection the line is lost.</summary>
    public static void NetRedisLog(string log, int kind, string a, string b = "", string c = "", string d = "")
    {
        if (CNetworkManager.isConnected)
            Up.NetRedisLog.Send(Net, log, Account?.ID.ID ?? 0, kind, a, b, c, d, "", 0, 0);
    }
}
