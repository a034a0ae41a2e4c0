namespace Quorvex.Battle;

/// <summary>Takes the actions that players and rules queue.</summary>
public interface IActionSink
{
    void Add(KSLSAction action);
}

public static class ActionSink
{
    public static IActionSink None { get; } = new Drain();

    private sealed class Drain : IActionSink
    {
        public void Add(KSLSAction action) { }
    }
}
