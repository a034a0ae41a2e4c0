namespace Core.Tests;

/// <summary>Stores and data sheets with the real catalogue, or with a small one where bytes are counted.</summary>
internal static class TestStore
{
    public static readonly SchemaFile Catalogue = SchemaFile.Parse(File.ReadAllText(
        Path.Combine(AppContext.BaseDirectory, "records.schema")));

    /// <summary>A data sheet of some static records: their fields by name, all others with their defaults.</summary>
    public static byte[] Sheet(params (string Category, int Id, (string Name, CoreValue Value)[] Fields)[] records) =>
        Sheet(Catalogue, records);

    public static byte[] Sheet(
        SchemaFile catalogue, params (string Category, int Id, (string Name, CoreValue Value)[] Fields)[] records)
    {
        var store = new CoreObjectProxyManager(catalogue);
        foreach (var (category, id, fields) in records)
            store.addStaticObject(new(category, id)).setAttributes(fields.Select(field => KeyValuePair.Create(field.Name, field.Value)));
        var writer = new ByteWriter();
        store.writeBinary(writer);
        return writer.Written.ToArray();
    }

    public static CoreObjectProxyManager Load(byte[] sheet)
    {
        var store = new CoreObjectProxyManager { LogError = error => Assert.Fail(error) };
        Assert.True(store.loadBinary(sheet));
        return store;
    }
}
