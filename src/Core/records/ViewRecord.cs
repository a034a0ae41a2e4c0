namespace Quorvex;

/// <summary>
/// Records that only inform, about other players or guilds: they come without identity, stay outside the store, and a
/// field that was not sent reads as nothing. Their reals have single precision.
/// </summary>
public static class ViewRecord
{
    /// <summary>Gives none, and reads nothing, when the store has no schema for the class.</summary>
    public static T? Read<T>(ref ByteReader reader, CoreObjectProxyManager? store = null) where T : CoreObjectProxy, IRecord
    {
        store ??= CoreObjectProxyManager.Instance;
        if (store.getSchema(T.Category) is not { } schema || store.createProxy(T.Category) is not T view) return null;
        schema.ElementsDesc.Read(ref reader, reader.Count(leastBytesEach: 2), view.dataSet, singleReals: true);
        return view;
    }

    public static void Write<T>(ByteWriter writer, T view, CoreObjectProxyManager? store = null) where T : CoreObjectProxy, IRecord
    {
        var schema = (store ?? CoreObjectProxyManager.Instance).getSchema(T.Category)
            ?? throw new InvalidDataException($"no schema for {T.Category}");
        schema.ElementsDesc.Write(writer, view.dataSet, singleReals: true);
    }
}
