using System.Reflection;
using Sync = Quorvex.MultiCoreObjectProxySync;

namespace Quorvex.Game;

/// <summary>
/// Everything that the client asks of the servers. A request is one line, its answer another: <see cref="Ask"/> sends and
/// gives something to wait for, and <see cref="Settle"/> ends the waiting.
/// </summary>
public static partial class QXClient
{
    /// <summary>Seconds until a request without an answer has failed.</summary>
    public const float CONNECTION_TIMEOUT = 10;

    private const BindingFlags OwnFields = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>Whom answers tell what has changed; see <see cref="IClientView"/>.</summary>
    public static List<IClientView> Views { get; } = [];

    /// <summary>The player's account, once the lobby has sent it.</summary>
    public static AutoGen.Account? Account
    {
        get => Lookups.Account;
        private set => Lookups.Account = value;
    }

    /// <summary>As if the program had just started.</summary>
    public static void Forget()
    {
        foreach (var field in typeof(QXClient).GetFields(OwnFields))
            (field.GetValue(null) as AsyncEventSimple)?.Forget();
        Account = null;
        ForgetConnection();
        ForgetLogIn();
        ForgetMatches();
        ForgetChests();
        ForgetShop();
        ForgetCommunity();
        ForgetLeagues();
        ForgetLookups();
    }

    private static NetworkDefinition Net => CNetworkManager.Instance.Net;

    private static AutoGen.GameConfig Rules => CoreObjectProxyManager.Instance.getDefaultCoreObject<AutoGen.GameConfig>()
        ?? throw new InvalidOperationException("a request was made before the data sheet was loaded");

    /// <summary>
    /// Begins to wait for the answer of a request that has just been sent. Whether the frame could leave does not matter
    /// here: who waits finds out.
    /// </summary>
    private static NetAsyncOperation Ask(ref AsyncEventSimple? request, bool isSent)
    {
        ResetAsync(ref request);
        return AsyncWait(request);
    }

    private static NetAsyncOperation<T> Ask<T>(ref AsyncEvent<T>? request, bool isSent)
    {
        ResetAsync(ref request);
        return AsyncWait(request);
    }

    /// <summary>Takes over what the server has changed, also when nobody waits any longer. Only then comes the code.</summary>
    private static void Settle(AsyncEventSimple? request, ErrorCode errorCode = ErrorCode.SUCCEED, Sync? sync = null)
    {
        sync?.sync();
        TellOpened();
        if (request is { isWaiting: true }) request.error = errorCode;
    }

    private static void Settle<T>(AsyncEvent<T>? request, ErrorCode errorCode, T data, Sync? sync = null)
    {
        sync?.sync();
        TellOpened();
        if (request is not { isWaiting: true }) return;
        request.data = data;
        request.error = errorCode;
    }

    /// <summary>Takes the record of a request back to waiting; everybody who waits on it gets the next answer.</summary>
    private static void ResetAsync<T>([System.Diagnostics.CodeAnalysis.NotNull] ref T? request) where T : AsyncEventSimple
    {
        if (request is null) request = (T)Activator.CreateInstance(typeof(T), AsyncEventSimple.Attribute.DEFAULT)!;
        else request.Reset();
    }

    private static NetAsyncOperation AsyncWait(AsyncEventSimple request, TaskHandle? routine = null) => new(request, routine);
    private static NetAsyncOperation<T> AsyncWait<T>(AsyncEvent<T> request, TaskHandle? routine = null) => new(request, routine);

    /// <summary>Views may come and go while they are told.</summary>
    private static void Tell(Action<IClientView> news)
    {
        foreach (var view in Views.ToArray())
            news(view);
    }

    private static void Load(QXModuleManager.Modules module, BattleOrder? order = null) => Tell(view => view.Load(module, order));

    private static void NetUniversalRequestAck(RequestID request, ErrorCode errorCode) => Settle(request switch
    {
        RequestID.Login or RequestID.LoginAI => aLogin,
        RequestID.MatchRequest or RequestID.MatchRequestAI => aMatchRequest,
        RequestID.GetGameRecord => aGetGameRecord,
        _ => null,
    }, errorCode);
}
