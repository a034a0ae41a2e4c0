namespace Quorvex.Game;

/// <summary>Takes orders for a client that plays as somebody's opponent. Nothing here gives or follows them.</summary>
public static class AIBotServiceAgent
{
    public static string aiBotServiceHost { get; set; } = "";
    public static int aiBotServicePort { get; set; }
    public static int virtualPlayerId { get; set; }
    public static float pingDurationSec { get; set; } = 1800;

    /// <summary>The service has spoken.</summary>
    public static bool aibotSrvAcked { get; private set; }

    private static void NetAIBotCheckInAck(ErrorCode responseCode, string loginRcode)
    {
        if (responseCode == ErrorCode.SUCCEED) QXAIBot.rcode = loginRcode;
        aibotSrvAcked = true;
    }

    private static void NetAIBotMatchNow(int matchType, int minAILevelHint, int maxAILevelHint, string deckStrategy)
    {
        (QXAIBot.requestedMatchType, QXAIBot.minAILevel, QXAIBot.maxAILevel, QXAIBot.deckStrategy) =
            ((MatchType)matchType, minAILevelHint, maxAILevelHint, deckStrategy);
        aibotSrvAcked = true;
    }
}

/// <summary>The match that the service ordered.</summary>
public static class QXAIBot
{
    /// <summary>A credential: only in memory and never in a log.</summary>
    internal static string rcode { get; set; } = "";
    public static MatchType requestedMatchType { get; internal set; } = MatchType.NormalGame;
    public static int minAILevel { get; internal set; }
    public static int maxAILevel { get; internal set; } = 20;
    public static string deckStrategy { get; internal set; } = "";
}
