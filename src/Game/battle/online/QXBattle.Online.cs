using Quorvex.Battle;

namespace Quorvex.Game;

// A match at the server: the way in, the wait for turns, and the result.
public sealed partial class QXBattle
{
    private const float OpponentShownAfter = 1, ResultShownAfter = 2;
    private const double LongestResult = 10;

    private MatchLink? link;

    private static bool IsOnline => Data.PlayMode == QXBattleData.Mode.Multiple;

    /// <summary>Takes the seat, and with it all that makes up the battle. A lost connection is tried again once without asking.</summary>
    private static IEnumerator CheckInPlayer(MatchOrder order)
    {
        (Data.PlayMode, Data.PlayAttribute, Data.ServerInfo) = (QXBattleData.Mode.Multiple, order.Attribute, order.Server);
        for (var failures = 0; true; failures++)
        {
            // Another device has taken the seat. The player is told so, and starts anew.
            while (QXClient.UserKicked)
                yield return null;
            if (failures > 1) yield return UIMessage.Tell(QXLocalization.Get(KSGlobalString.CONNECTION_LOST), KSGlobalString.RETRY);
            var connect = QXClient.Reconnect(order.Server);
            yield return connect;
            if (connect.isError) continue;
            var checkIn = QXClient.CheckInMatch(order.Server);
            yield return checkIn;
            if (checkIn.isLostConnection) continue;
            if (!checkIn.isError)
            {
                Data.ResetOnline(ClientBattleContent.Current, checkIn.data!, order.Viewed);
                break;
            }
            // A server that has started anew has new keys for its matches. The start-up asks for them.
            yield return UIMessage.Tell(QXLocalization.Get(KSGlobalString.MATCH_CLOSED), KSGlobalString.RETRY);
            QXModuleManager.Instance?.LoadModule(QXModuleManager.Modules.INITIAL);
            yield return null; // that ends this load
        }
        if (!Data.IsMatch) yield break;
        LastArena.Value ??= KSArenaConfigDataCenter.GetArena(QXClient.Account?.Trophy ?? 0);
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_HAS_MATCHED_BEFORE, 1);
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_OPEN_MATCH, Data.MatchID);
        if (!Data.Is2v2) Prefs.Delete(KSGlobalDefine.PLAYERPREFS_HAS_STREAK_TIP);
        Prefs.Save();
    }

    /// <summary>Waits until everybody is there. A match under way sends its turns right behind the answer.</summary>
    private IEnumerator StartMatch()
    {
        var start = QXClient.MatchStart(Data.MatchID);
        using (UIMessage.Wait(KSGlobalString.MATCH_WAITING_FOR_OPPONENT, OpponentShownAfter))
            yield return start;
        if (start.isError)
        {
            yield return OnError(start.isLostConnection ? QXLocalization.Get(KSGlobalString.CONNECTION_LOST) : KSGlobalString.SVError(ClientErrors.MatchStart));
            yield break;
        }
        Data.WatchCount = start.data.watchCount;
        while (Turns.SLSTurn < 0 && CNetworkManager.isConnected)
            yield return null;
    }

    /// <summary>The server looks at the match and pays. Without its word there is no result to show.</summary>
    private IEnumerator WaitForResult()
    {
        if (QXClient.UserKicked)
        {
            Quit();
            yield break;
        }
        using (UIMessage.Wait(KSGlobalString.MATCH_RESULT_PENDING, ResultShownAfter))
            for (var deadline = Quorvex.Clock.Real + LongestResult; Turns.SyncActions;)
            {
                if (Quorvex.Clock.Real > deadline || !CNetworkManager.isConnected) yield return Leave(KSGlobalString.MATCH_RESULT_MISSING);
                yield return null;
            }
        Prefs.Delete(KSGlobalDefine.PLAYERPREFS_OPEN_MATCH);
        KSDataCache.WriteCache(KSGlobalDefine.PLAYERPREFS_MATCH_RESULT, MatchResult.Of(Sim, Data.TrophyDiff, Data.HasError));
    }

    /// <summary>Says why the match ends here. A player whom the server has logged out learns that elsewhere.</summary>
    private IEnumerator Leave(int reason)
    {
        if (!QXClient.UserKicked) yield return UIMessage.Tell(reason);
        Quit();
    }

    private IEnumerator OnError(string reason)
    {
        yield return QXClient.Disconnect();
        yield return UIMessage.Tell(reason);
        Quit();
    }
}
