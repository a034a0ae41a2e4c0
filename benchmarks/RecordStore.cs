using AutoGen;
using BenchmarkDotNet.Attributes;

namespace Quorvex.Benchmarks;

/// <summary>A data sheet of 10,000 records, and reading their fields.</summary>
[MemoryDiagnoser]
public class RecordStore
{
    private byte[] sheet = [];
    private Card card = new();

    [GlobalSetup]
    public void MakeSheet()
    {
        var store = new CoreObjectProxyManager(SchemaFile.Parse(File.ReadAllText(
            Path.Combine(AppContext.BaseDirectory, "records.schema"))));
        for (var i = 0; i < 10_000; i++)
        {
            // Texts make up most of the game's records; cards, units and skills have the most fields.
            var record = store.addStaticObject(new(i % 2 == 0 ? "String" : i % 4 == 1 ? "Card" : "Unit", i));
            record.setAttribute(i % 2 == 0 ? "en_us" : "Rarity", i % 2 == 0 ? $"A text of the game, number {i}" : i);
        }
        var writer = new ByteWriter();
        store.writeBinary(writer);
        sheet = writer.Written.ToArray();
        var loaded = new CoreObjectProxyManager();
        loaded.loadBinary(sheet);
        card = loaded.getCoreObject<Card>(1)!;
    }

    [Benchmark]
    public bool LoadSheet() => new CoreObjectProxyManager().loadBinary(sheet);

    [Benchmark]
    public int ReadProperty() => card.Rarity;

    [Benchmark]
    public int ReadByName() => card.getAttribute("Rarity").ToInt32();
}
