namespace Quorvex;

/// <summary>
/// Puts back what a task has changed, however it ends. It stands right behind the change:
/// <c>using var end = new AtEnd(window.Close);</c>
/// </summary>
public sealed class AtEnd(Action undo) : IDisposable
{
    public void Dispose() => undo();
}
