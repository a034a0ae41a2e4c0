namespace Quorvex;

/// <summary>All waiting calls, in the order of their start.</summary>
internal sealed class DelayedCalls
{
    private readonly List<DelayedCall> calls = [];

    public static DelayedCall Start(IDestroyable owner, double after, Action action, double every = 0)
    {
        var call = new DelayedCall(owner, after, action, every);
        if (Engine.Current is { } engine && !owner.IsDestroyed)
            engine.Calls.calls.Add(call);
        else
            call.Cancel();
        return call;
    }

    public void Run()
    {
        var count = calls.Count;
        for (var i = 0; i < count; i++)
            calls[i].Run();
        calls.RemoveAll(static call => !call.IsPending);
    }
}
