using BenchmarkDotNet.Attributes;
using MemoryPack;

namespace Quorvex.Benchmarks;

/// <summary>Packing and decoding six decks of cards, 62 numbers, beside the fastest serializer there is.</summary>
[MemoryDiagnoser]
public partial class WireFormat
{
    private readonly ByteWriter frame = new(1024);
    private readonly NetworkDefinition net;
    private readonly QXNetUpdateDeck decks = new()
    {
        DeckList = [.. Enumerable.Range(0, 6).Select(index => new QXNetPlayerDeck { DeckIndex = index, CardList = [.. Enumerable.Range(100210100, 8)] })],
    };
    private readonly Decks same;

    public WireFormat()
    {
        net = new(frame =>
        {
            this.frame.Truncate(0);
            this.frame.Bytes(frame);
            return true;
        });
        net.Receive(Up.UpdateDeck, (QXNetUpdateDeck _) => { });
        same = new() { List = [.. decks.DeckList.Select(deck => new Deck { Index = deck.DeckIndex, Cards = deck.CardList })] };
    }

    [Benchmark]
    public Message? Operation()
    {
        Up.UpdateDeck.Send(net, decks);
        return net.Unpack(frame.Written[2..]);
    }

    [Benchmark(Baseline = true)]
    public Decks Serializer() => MemoryPackSerializer.Deserialize<Decks>(MemoryPackSerializer.Serialize(same));

    [MemoryPackable]
    public partial struct Decks
    {
        public int Index;
        public Deck[] List;
        public int Version;
    }

    [MemoryPackable]
    public partial struct Deck
    {
        public int Index;
        public int Race;
        public int[] Cards;
    }
}
