namespace Quorvex.Battle;

/// <summary>
/// Lists for the length of a method: <c>using var found = Sim.Pools.Units.Rent();</c>. Rules nest, so a rule that walks
/// a changing list takes a copy of its own from here.
/// </summary>
internal sealed class ListPool<T>
{
    private readonly Stack<PooledList<T>> free = new();

    public PooledList<T> Rent()
    {
        if (!free.TryPop(out var list)) list = new(this);
        list.IsRented = true;
        return list;
    }

    public PooledList<T> Copy(IReadOnlyList<T> items)
    {
        var list = Rent();
        for (var i = 0; i < items.Count; i++)
            list.Add(items[i]);
        return list;
    }

    public void Return(PooledList<T> list)
    {
        if (!list.IsRented) return;
        list.IsRented = false;
        list.Clear();
        free.Push(list);
    }
}

internal sealed class PooledList<T>(ListPool<T> pool) : List<T>, IDisposable
{
    internal bool IsRented { get; set; }

    public void Dispose() => pool.Return(this);
}

/// <summary>The pools of one battle.</summary>
internal sealed class BattlePools
{
    public ListPool<KSQuorvexAI> Units { get; } = new();
    public ListPool<KSUnitSkill> Skills { get; } = new();
    public ListPool<KSQXBuff> Buffs { get; } = new();
}
