namespace Quorvex;

/// <summary>What can be destroyed while others still hold it.</summary>
public interface IDestroyable
{
    bool IsDestroyed { get; }
}

public static class Liveness
{
    /// <summary>The object, or null once it is destroyed: for references that are kept.</summary>
    public static T? Live<T>(this T? kept) where T : class, IDestroyable => kept is { IsDestroyed: false } ? kept : null;
}
