namespace Quorvex.Game;

/// <summary>Yielded by a routine at any depth to end its whole task.</summary>
public class KSCoroutineBreak
{
    public virtual object? Result => null;
}

public sealed class KSCoroutineBreak<T>(T result) : KSCoroutineBreak
{
    public override object? Result => result;
}

public static class KSCoroutineUtility
{
    private static readonly KSCoroutineBreak s_Singleton = new();

    public static KSCoroutineBreak Break() => s_Singleton;

    /// <summary>Ends the task with a result; see <see cref="KSCoroutineState.GetResult{T}"/>.</summary>
    public static KSCoroutineBreak Break<T>(T result) => new KSCoroutineBreak<T>(result);
}
