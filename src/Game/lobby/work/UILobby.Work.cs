namespace Quorvex.Game;

/// <summary>The shapes that all operations of the lobby are made of.</summary>
public sealed partial class UILobby
{
    internal LobbyWork Work => field ??= new(this);

    /// <summary>Something is being asked of the server, or a window is on its way.</summary>
    internal bool IsWorking => Work.IsRunning;

    /// <summary>Something that was asked has no answer yet.</summary>
    public bool IsAsking => !Work.Line.IsEmpty;

    /// <summary>Runs a task in the lobby's only slot.</summary>
    /// <returns>False when the slot is busy or a battle is connected: then nothing ran, and nothing is shown.</returns>
    public bool DoWork(IEnumerator task) => Work.Do(task);

    /// <summary>Runs a task as soon as the slot is free: for what must not get lost.</summary>
    public void PostWork(IEnumerator task) => Work.Post(task);

    /// <summary>Mends a lost connection; see <see cref="LobbyWork.Reconnect"/>.</summary>
    public IEnumerator Reconnect(ErrorCode loss) => Work.Reconnect(loss);

    /// <summary>Leaves the lobby. It never ends: the change of modules takes its callers with it.</summary>
    /// <param name="order">What the battle shall show.</param>
    public IEnumerator GotoModule(QXModuleManager.Modules mod, BattleOrder? order = null)
    {
        Work.Stop();
        QXModuleManager.Instance?.LoadModule(mod, order);
        while (true)
            yield return null;
    }

    /// <summary>Loads a window, at the first time, and has it shown. Its class names its template; see <see cref="WindowAttribute"/>.</summary>
    internal static IEnumerator Open<T>(Action<T> show) where T : UIGenericWindow
    {
        var load = UIWindowManager.LoadWindowAsync<T>(WindowAttribute.TemplateOf<T>());
        yield return load;
        if (load.target is { } target)
            show(target);
    }

    /// <summary>The same for a window whose showing takes a task.</summary>
    internal static IEnumerator Open<T>(Func<T, IEnumerator> show) where T : UIGenericWindow
    {
        var load = UIWindowManager.LoadWindowAsync<T>(WindowAttribute.TemplateOf<T>());
        yield return load;
        if (load.target is { } target)
            yield return show(target);
    }

    /// <summary>Asks for something that ends with its answer.</summary>
    /// <param name="refusal">What the player reads if the server says no; none for what he has not asked for himself.</param>
    /// <param name="done">Runs if it says yes.</param>
    internal static IEnumerator Request(Func<NetAsyncOperation> send, Refusal? refusal, Action? done = null)
    {
        var ask = Ask(send);
        yield return ask;
        if (!ask.IsRefused(refusal))
            done?.Invoke();
    }

    internal static IEnumerator Request<T>(Func<NetAsyncOperation<T>> send, Refusal? refusal, Action<T> done)
    {
        var ask = Ask(send);
        yield return ask;
        if (!ask.IsRefused(refusal))
            done(ask.data!);
    }

    /// <summary>Asks the server, after all that was asked before; see <see cref="LobbyRequest"/>. Windows may use it outside the slot, too.</summary>
    internal static LobbyRequest Ask(Func<NetAsyncOperation> send) => Add(new LobbyRequest(send));

    internal static LobbyRequest<T> Ask<T>(Func<NetAsyncOperation<T>> send) => Add(new LobbyRequest<T>(send));

    /// <summary>A <see cref="Request"/> in the lobby's only slot.</summary>
    private bool DoWork(Func<NetAsyncOperation> send, Refusal refusal, Action? done = null) => DoWork(Request(send, refusal, done));

    private bool DoWork<T>(Func<NetAsyncOperation<T>> send, Refusal refusal, Action<T> done) => DoWork(Request(send, refusal, done));

    /// <summary>For windows that fill the screen with pictures that nothing else has: later somebody would wait for them.</summary>
    private void PaintAhead(UIGenericWindow? window)
    {
        if (window is { Node: UiNode hidden })
            Node.GetAbove<Canvas>()?.PaintAhead(hidden);
    }

    private static T Add<T>(T request) where T : LobbyRequest
    {
        Instance?.Work.Line.Add(request);
        return request;
    }
}
