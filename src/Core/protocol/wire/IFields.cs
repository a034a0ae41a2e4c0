namespace Quorvex;

/// <summary>Reads or writes the fields of a record, one after another.</summary>
public interface IFields
{
    void F<T>(scoped ref T value);

    /// <summary>A list for which a negative count stands for none.</summary>
    void Lax<T>(scoped ref List<T> value);

    /// <summary>A map in which a negative count stands for none, and of entries with the same key the last one counts.</summary>
    void Lax<K, V>(scoped ref Dictionary<K, V> value) where K : notnull;
}

/// <summary>A record on the wire: it names its fields once, in their order, for reading and writing.</summary>
public interface IWireRecord
{
    void Fields<IO>(ref IO io) where IO : IFields, allows ref struct;
}

/// <summary>A type with a wire form of its own.</summary>
public interface IPacked<T>
{
    static abstract void Pack(ByteWriter writer, T value);
    static abstract T Unpack(ref ByteReader reader);
}
