using System.Collections;

namespace Quorvex;

/// <summary>Waits that tasks yield.</summary>
public static class Wait
{
    /// <summary>Until each of several loads or requests is done; those that are none do not count.</summary>
    public static IEnumerator All(params IEnumerable<IEnumerator?> waits)
    {
        foreach (var wait in waits)
            if (wait is not null)
                yield return wait;
    }
}
