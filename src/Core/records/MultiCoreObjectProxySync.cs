namespace Quorvex;

/// <summary>What an answer of the server changes in the store: whole records first, then single fields.</summary>
public sealed class MultiCoreObjectProxySync : IPacked<MultiCoreObjectProxySync>
{
    public CoreObjectProxyCollection UpdateList { get; } = [];
    public List<CoreObjectProxySync> SyncList { get; } = [];

    /// <summary>The identities named, those of whole records first; one can stand in both parts.</summary>
    public List<CoreID> updateCoreIDs => [.. UpdateList.Keys, .. SyncList.Select(change => change.ID)];

    static MultiCoreObjectProxySync IPacked<MultiCoreObjectProxySync>.Unpack(ref ByteReader reader) => Unpack(ref reader);

    /// <summary>Decodes on the network thread; the store is not touched.</summary>
    public static MultiCoreObjectProxySync Unpack(ref ByteReader reader, CoreObjectProxyManager? store = null)
    {
        var delta = new MultiCoreObjectProxySync();
        for (var records = reader.Count(leastBytesEach: 1); records > 0; records--)
            if (CoreObjectProxy.read(ref reader, store) is { } record)
                delta.UpdateList[record.ID] = record;
        for (var changes = reader.Count(leastBytesEach: 10); changes > 0; changes--)
            delta.SyncList.Add(CoreObjectProxySync.read(ref reader));
        return delta;
    }

    public static void Pack(ByteWriter writer, MultiCoreObjectProxySync delta)
    {
        writer.Int32(delta.UpdateList.Count);
        foreach (var record in delta.UpdateList.Values)
            CoreObjectProxy.write(writer, record);
        writer.Int32(delta.SyncList.Count);
        foreach (var change in delta.SyncList)
            CoreObjectProxySync.write(writer, change);
    }

    /// <summary>Applies the delta on the main thread.</summary>
    public void sync(CoreObjectProxyManager? store = null)
    {
        store ??= CoreObjectProxyManager.Instance;
        if (UpdateList.Count > 0) store.sync(UpdateList);
        foreach (var change in SyncList)
            change.sync(store);
    }
}
