namespace Quorvex.Game;

/// <summary>
/// A list that the server gives in pages: the next one comes when its end is near. Whatever was removed or has come meanwhile,
/// every item is seen once.
/// </summary>
/// <param name="owner">Ends the requests with itself.</param>
/// <param name="ask">Asks for so many items from an offset on, and hands them over; nothing when that has failed.</param>
/// <param name="keyOf">By this two pages tell whether they have the same item.</param>
internal sealed class PagedList<TRow, TItem>(
    Component owner, UIRowList list, Func<int, int, Action<IReadOnlyList<TItem>>, IEnumerator> ask, Func<TItem, object> keyOf, Action<TRow, TItem> show)
    where TRow : Component
{
    private const int PageSize = 30;
    private const float NearEnd = 0.1f, WayToTop = 0.3f;
    private const double Pause = 5;

    private readonly List<TItem> items = [];
    private TaskHandle? request;
    private int offset;
    private bool hasMore, isBound;

    /// <summary>A page has come, or an item went.</summary>
    public Signal Changed { get; } = new();

    public IReadOnlyList<TItem> Items => items;

    /// <summary>Begins anew at the top.</summary>
    public void Start()
    {
        if (!isBound)
            list.PositionChanged.Add(position => { if (position < NearEnd) Continue(); });
        isBound = true;
        request?.Stop();
        items.Clear();
        (offset, hasMore) = (0, true);
        list.Show(items, show);
        request = owner.StartTask(Next());
    }

    /// <summary>A task for the owner: as long as it runs, the list also shows who or what comes, goes and changes.</summary>
    public IEnumerator KeepUp()
    {
        while (true)
        {
            yield return new Seconds(Pause);
            if (request is { IsRunning: false })
                request = owner.StartTask(Renew());
        }
    }

    /// <summary>Takes an item out that the server no longer has, so that the next page begins one earlier.</summary>
    public void Remove(Predicate<TItem> isOne)
    {
        var at = items.FindIndex(isOne);
        if (at < 0)
            return;
        items.RemoveAt(at);
        list.Remove(at, 1);
        offset = Math.Max(0, offset - 1);
        Changed.Raise();
    }

    private void Continue()
    {
        if (hasMore && request is { IsRunning: false })
            request = owner.StartTask(Next());
    }

    private IEnumerator Next()
    {
        IReadOnlyList<TItem> page = [];
        yield return ask(offset, PageSize, got => page = got);
        hasMore = page.Count >= PageSize;
        offset += page.Count;
        var known = items.Select(keyOf).ToHashSet();
        var fresh = page.Where(item => known.Add(keyOf(item))).ToList();
        items.AddRange(fresh);
        if (fresh.Count > 0)
            list.Insert(items.Count - fresh.Count, fresh.Count);
        Changed.Raise();
    }

    /// <summary>Asks again for all that is here. Whatever stays keeps its place, so that nobody's row moves away from his finger.</summary>
    private IEnumerator Renew()
    {
        var (answer, before) = (new List<TItem>(), items.Count);
        IReadOnlyList<TItem>? page;
        do
        {
            page = null;
            yield return ask(answer.Count, PageSize, got => page = got);
            // What was taken out meanwhile may still stand in the answer.
            if (page is null || items.Count != before)
                yield break;
            answer.AddRange(page);
        }
        while (page.Count >= PageSize && answer.Count < items.Count);
        (offset, hasMore) = (answer.Count, page.Count >= PageSize);

        // Somebody who came between two pages has moved another one into both.
        var now = answer.DistinctBy(keyOf).ToList();
        var fresh = now.ToDictionary(keyOf);
        for (var i = items.Count - 1; i >= 0; i--)
            if (fresh.Remove(keyOf(items[i]), out var same))
                items[i] = same;
            else
            {
                items.RemoveAt(i);
                list.Remove(i, 1);
            }
        var (isAtTop, hasChanged) = (list.Position >= 1, fresh.Count > 0 || items.Count != before);
        for (var i = 0; i < now.Count; i++)
            if (fresh.ContainsKey(keyOf(now[i])))
            {
                items.Insert(i, now[i]);
                list.Insert(i, 1);
            }
        if (isAtTop && fresh.Count > 0)
            list.ScrollTo(0, seconds: WayToTop);
        list.Refresh();
        if (hasChanged)
            Changed.Raise();
    }
}
