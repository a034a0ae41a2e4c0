namespace Quorvex.Server;

/// <summary>What the client at the other end of a connection knows of its player, so that a sync brings just the rest.</summary>
public sealed class Mirror
{
    /// <summary>Records that have changed, as the client has them; none for those that it does not have.</summary>
    private readonly Dictionary<CoreObjectProxy, FieldTable?> behind = [];
    private bool isKnown;

    /// <summary>The client may have anything: the next sync is whole.</summary>
    public void Forget()
    {
        isKnown = false;
        behind.Clear();
    }

    public void Changing(CoreObjectProxy record)
    {
        if (isKnown && !behind.ContainsKey(record)) behind.Add(record, record.dataSet.Copy());
    }

    public void Adding(CoreObjectProxy record)
    {
        if (isKnown) behind[record] = null;
    }

    /// <summary>The way from what the client has to what is.</summary>
    public MultiCoreObjectProxySync Update(Player player)
    {
        var sync = new MultiCoreObjectProxySync();
        foreach (var record in player.Mirror())
        {
            var isBehind = behind.Remove(record, out var known);
            if (!isKnown || (isBehind && known is null)) sync.UpdateList.Add(record.ID, record);
            else if (isBehind && Changes.Differences(known!, record) is { Count: > 0 } fields) sync.SyncList.Add(new(record.ID, fields));
        }
        isKnown = true;
        return sync;
    }
}
