using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Told of a match that was found; it opens when the task has ended.</summary>
public interface IMatchHandler
{
    IEnumerator OnAssignMatch();
}

/// <summary>
/// The way into a match. The server tells of it by itself, and since that can get lost, the client asks now and then. Both
/// answers may arrive for the same match.
/// </summary>
public static partial class QXClient
{
    /// <summary>Seconds between two questions whether there is a match.</summary>
    private const double PollTime = 3;

    private static AsyncEventSimple? aMatchRequest;
    private static AsyncEvent<QXNetWaitReady>? aMatchCheckIn;
    private static AsyncEvent<QXNetGameServerInfo>? aMatched = new(AsyncEventSimple.Attribute.NO_TIMEOUT_ERROR);
    private static AsyncEvent<QXNetQueryUnfinishedGameAck>? aUnfinishedGame = new(AsyncEventSimple.Attribute.NO_TIMEOUT_ERROR);
    private static AsyncEvent<QXNetMatchStart>? aMatchStart = new(AsyncEventSimple.Attribute.NO_TIMEOUT_ERROR);

    private static TaskHandle? entry;
    private static bool hasEntered;

    /// <summary>Questions for an unfinished match on this connection that have no answer yet: only the last answer counts.</summary>
    private static int openQuestions;

    /// <summary>How the match of the last question is to be entered.</summary>
    private static (QXBattleData.Attribute Attribute, int Viewed) wish;

    public static IMatchHandler? MatchHandler { get; set; }

    /// <summary>The chosen deck can fight.</summary>
    public static bool isMatchAvailable => Account is { DeckList: { } decks } account && (uint)account.Deck < (uint)decks.Length &&
        AutoGen.CardDeck.Resolve(decks[account.Deck].ID)?.CardList?.Length == KSGlobalDefine.MAX_DECK_CARDS;

    /// <summary>Waits for an opponent, however long it takes.</summary>
    public static NetAsyncOperation MatchRequest(MatchType type) =>
        Run(new(AsyncEventSimple.Attribute.NO_TIMEOUT_ERROR), own => CoMatchRequest(own, type));

    /// <summary>Ends with <see cref="ErrorCode.ERROR_MATCH_ALREADY_REGISTERED"/> when the match was found before.</summary>
    public static NetAsyncOperation CancelMatch() => Run(new(), static own => CoCancelMatch(own, Up.NetCancelMatch));

    /// <summary>Enters an unfinished match, if there is one. With a number it is another player's, to watch.</summary>
    /// <param name="viewed">The player whom a spectator comes for.</param>
    public static NetAsyncOperation MatchResume(int matchId, QXBattleData.Attribute attribute, int viewed = 0)
    {
        wish = (attribute, viewed);
        return Run(new(), own => CoMatchResume(own, matchId));
    }

    /// <summary>Takes the own seat at the battle server.</summary>
    public static NetAsyncOperation<QXNetWaitReady> CheckInMatch(QXNetGameServerInfo info) =>
        Ask(ref aMatchCheckIn, Up.NetMatchCheckIn.Send(Net, AccountID, info.MatchID, info.Token));

    /// <summary>Ready. The match starts with the answer.</summary>
    public static NetAsyncOperation<QXNetMatchStart> MatchStart(int MatchId) => Ask(ref aMatchStart, Up.NetMatchStart.Send(Net));

    private static void ForgetMatches() => (MatchHandler, entry, hasEntered, openQuestions) = (null, null, false, 0);

    /// <summary>Starts a task of the facade that settles a request of its own.</summary>
    private static NetAsyncOperation Run(AsyncEventSimple own, Func<AsyncEventSimple, IEnumerator> task) =>
        AsyncWait(own, QXClientBehaviour.Instance.StartTask(task(own)));

    private static IEnumerator CoMatchRequest(AsyncEventSimple own, MatchType type)
    {
        ResetAsync(ref aMatched);
        AskForNewMatch();
        var request = Ask(ref aMatchRequest, Up.NetMatchRequest.Send(Net, Rules.ABVersion, type, RequestID.MatchRequest));
        yield return request;
        if (request.isError) Settle(own, request.error);
        else yield return CoWaitMatched(own);
    }

    private static IEnumerator CoWaitMatched(AsyncEventSimple own)
    {
        var matched = AsyncWait(aMatched!);
        var pause = new KSWaitForSecondsRealtime(PollTime);
        while (true)
        {
            while (matched.keepWaiting && pause.keepWaiting)
                yield return null;
            if (!matched.keepWaiting)
            {
                Settle(own, matched.error);
                yield break;
            }
            var query = MatchResume(0, QXBattleData.Attribute.None);
            yield return query;
            if (!query.isError || query.isLostConnection)
            {
                matched.Discard();
                Settle(own, query.error);
                yield break;
            }
            pause.Reset();
        }
    }

    private static IEnumerator CoMatchResume(AsyncEventSimple own, int matchId)
    {
        AskForNewMatch();
        var isSent = Up.NetQueryUnfinishedGame.Send(Net, matchId, Rules.ABVersion);
        if (isSent) openQuestions++;
        var question = Ask(ref aUnfinishedGame, isSent);
        yield return question;
        Settle(own, question.error);
    }

    private static IEnumerator CoCancelMatch(AsyncEventSimple own, Op cancel)
    {
        if (!cancel.Send(Net))
        {
            own.error = ErrorCode.ERROR_NETWORK_ERROR;
            yield break;
        }
        var query = MatchResume(0, QXBattleData.Attribute.None);
        yield return query;
        own.error = query.error switch
        {
            ErrorCode.ERROR_DATA_NOT_FOUND => ErrorCode.SUCCEED,
            ErrorCode.SUCCEED => ErrorCode.ERROR_MATCH_ALREADY_REGISTERED,
            var other => other,
        };
    }

    private static void NetMatchedAck(QXNetGameServerInfo info)
    {
        Log.Write($"[Quorvex] Host={info.Host}, Port={info.Port}, ResponseCode={(int)info.ResponseCode}");
        info.Status = ConnectionStatus.BATTLE;
        Settle(aMatched, info.ResponseCode, info);
        if (info.ResponseCode == ErrorCode.SUCCEED && !aMatched!.isError) OnMatchSuccess(new(info, QXBattleData.Attribute.None, Viewed: 0));
    }

    private static void NetQueryUnfinishedGameAck(QXNetQueryUnfinishedGameAck addr)
    {
        if (openQuestions == 0 || --openQuestions > 0) return;
        Settle(aUnfinishedGame, addr.ResponseCode, addr);
        if (addr.ResponseCode != ErrorCode.SUCCEED || aUnfinishedGame!.isError) return;
        var server = new QXNetGameServerInfo(addr.Host, addr.Port, addr.Token, addr.MatchID, addr.ResponseCode) { Status = ConnectionStatus.BATTLE };
        OnMatchSuccess(new(server, wish.Attribute, wish.Viewed));
    }

    /// <summary>The next success means another match, unless one is just being entered.</summary>
    private static void AskForNewMatch() => hasEntered = entry is { IsRunning: true };

    private static void OnMatchSuccess(MatchOrder order)
    {
        if (hasEntered) return;
        hasEntered = true;
        entry = QXClientBehaviour.Instance.StartTask(DoMatchSuccess(order));
    }

    private static IEnumerator DoMatchSuccess(MatchOrder order)
    {
        if (MatchHandler is { } handler) yield return handler.OnAssignMatch();
        Load(QXModuleManager.Modules.BATTLE, order);
        // The entry lasts until the module changes, which ends all tasks here.
        while (true)
            yield return null;
    }

    private static void NetMatchCheckInAck(QXNetWaitReady matchData) =>
        Settle(aMatchCheckIn, matchData.IsSuccess ? ErrorCode.SUCCEED : ErrorCode.FAILED, matchData);

    private static void NetMatchStartAck(QXNetMatchStart data) => Settle(aMatchStart, ErrorCode.SUCCEED, data);
}
