namespace Quorvex.Server;

/// <summary>What the request that runs now has changed: the rows to store at its end, and the way back should it fail.</summary>
public sealed class Changes(World world, Storage storage)
{
    private readonly Dictionary<CoreObjectProxy, (Player Owner, FieldTable? Before)> touched = [];
    private readonly List<(Player Owner, CoreObjectProxy Record)> removed = [];
    private readonly List<Action> rows = [], undo = [];

    /// <summary>A new record of a player. He has it once one of his lists names it.</summary>
    public T Add<T>(Player owner) where T : CoreObjectProxy, IRecord => (T)Add(owner, T.Category);

    public CoreObjectProxy Add(Player owner, string category) => Add(owner, new CoreID(category, world.NextNumber()));

    /// <summary>What the server alone keeps of a player: one record of a category that the data sheet lacks, so it never goes out.</summary>
    public CoreObjectProxy Secret(Player owner, string category)
    {
        var id = new CoreID(category, owner.ID);
        return owner.Records.TryGetValue(id, out var known) ? known : Add(owner, id);
    }

    /// <summary>Forgets a record that no list names any longer.</summary>
    public void Remove(CoreObjectProxy record)
    {
        var owner = world.OwnerOf(record);
        removed.Add((owner, record));
        world.Forget(owner, record);
    }

    public void Set(Name name)
    {
        name = name with { Number = world.Names.LastNumber + 1 };
        var before = world.Names.Find(name.Kind, name.Value);
        world.Names.Set(name);
        rows.Add(() => storage.Put(name));
        undo.Add(() =>
        {
            if (before is { } old) world.Names.Set(old);
            else world.Names.Remove(name);
        });
    }

    /// <summary>The same where somebody could make any number: the oldest of this kind go that lead to the same account.</summary>
    public void Set(Name name, int most)
    {
        Set(name);
        var all = world.Names.Of(name.Kind, name.Account);
        foreach (var old in all.OrderBy(static other => other.Number).Take(all.Count - most))
            Remove(old);
    }

    public void Remove(Name name)
    {
        world.Names.Remove(name);
        rows.Add(() => storage.Drop(name));
        undo.Add(() => world.Names.Set(name));
    }

    /// <summary>The request that runs now has had an effect.</summary>
    public bool HasAny => removed.Count + rows.Count > 0 ||
        touched.Any(record => record.Value.Before is not { } before || Differences(before, record.Key).Count > 0);

    /// <summary>The match is over; its record holds the turns from now on.</summary>
    public void DropTurns(int match) => rows.Add(() => storage.DropTurns(match));

    /// <summary>Tells how to take back something else, should the request fail.</summary>
    public void Undoing(Action action) => undo.Add(action);

    /// <summary>Every record of the world calls this before one of its fields changes.</summary>
    internal void Changing(CoreObjectProxy record)
    {
        var owner = world.OwnerOf(record);
        if (!touched.ContainsKey(record)) touched.Add(record, (owner, record.dataSet.Copy()));
        foreach (var session in world.Guilds.Audience(owner, record))
            session.Changing(record);
    }

    /// <summary>The request has ended well.</summary>
    public void Keep()
    {
        // Whatever cannot be written shows here, where all can still be undone.
        var changed = touched
            .Where(entry => entry.Value.Before is not { } before || Differences(before, entry.Key).Count > 0)
            .Select(entry => (entry.Value.Owner, entry.Key.ID, Fields: storage.Pack(entry.Key))).ToList();
        foreach (var (owner, id, fields) in changed)
            storage.Put(owner.ID, id, fields);
        foreach (var (owner, record) in removed)
            storage.Drop(owner.ID, record.ID);
        foreach (var row in rows)
            row();
        Clear();
    }

    public void Undo()
    {
        foreach (var (owner, record) in removed)
            world.Adopt(owner, record);
        foreach (var (record, (owner, before)) in touched)
        {
            if (before is null) world.Forget(owner, record);
            else record.dataSet = before;
        }
        for (var i = undo.Count - 1; i >= 0; i--)
            undo[i]();
        Clear();
    }

    /// <summary>The fields that a record has otherwise than in an earlier state.</summary>
    public static List<KeyValuePair<string, CoreValue>> Differences(FieldTable before, CoreObjectProxy record) =>
        [.. record.dataSet.Where(field => !before.TryGetValue(field.Key, out var old) || old != field.Value)];

    private CoreObjectProxy Add(Player owner, CoreID id)
    {
        var record = world.Create(owner, id);
        touched.Add(record, (owner, null));
        foreach (var session in owner.Sessions)
            session.Adding(record);
        return record;
    }

    private void Clear()
    {
        touched.Clear();
        removed.Clear();
        rows.Clear();
        undo.Clear();
    }
}
