namespace Quorvex;

/// <summary>An action that waits for its game time. It also comes while the node is off, and ends with the node.</summary>
public sealed class DelayedCall
{
    private readonly IDestroyable owner;
    private readonly Action action;
    private readonly double every;
    private bool isPending = true;
    private double due;

    internal DelayedCall(IDestroyable owner, double after, Action action, double every) =>
        (this.owner, due, this.action, this.every) = (owner, Clock.Now + after, action, every);

    public bool IsPending => isPending && !owner.IsDestroyed;

    public void Cancel() => isPending = false;

    internal void Run()
    {
        if (!IsPending || Clock.Now < due)
            return;
        // After a long frame it comes once, not once for every missed time.
        due = Math.Max(due + every, Clock.Now);
        isPending = every > 0;
        try
        {
            action();
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
    }
}
