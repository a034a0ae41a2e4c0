using System.Runtime.InteropServices;

namespace Quorvex.Battle;

/// <summary>
/// Units with the newest first, as every search wants them: of equally near ones the newest wins. Moving a unit to the
/// front costs nothing, as it is kept at the end.
/// </summary>
public sealed class UnitList(int capacity)
{
    private readonly List<KSQuorvexAI> oldestFirst = new(capacity);

    public int Count => oldestFirst.Count;
    public KSQuorvexAI this[int index] => oldestFirst[oldestFirst.Count - 1 - index];

    /// <summary>For searches that change nothing: walk it backwards.</summary>
    internal ReadOnlySpan<KSQuorvexAI> OldestFirst => CollectionsMarshal.AsSpan(oldestFirst);

    internal void AddFirst(KSQuorvexAI unit) => oldestFirst.Add(unit);
    internal void Remove(KSQuorvexAI unit) => oldestFirst.Remove(unit);
}
