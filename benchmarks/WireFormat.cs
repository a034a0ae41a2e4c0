using BenchmarkDotNet.Attributes;
using MemoryPack;

namespace Quorvex.Benchmarks;

/// <summary>Packing and decoding six decks of cards, 62 numbers, beside the fastest serializer there is.</summary>
[MemoryDiagnoser]
public partial class WireFormat
{
    private readonly ByteWriter _frame = new(1024);
    private readonly NetworkDefinition _net;
    private readonly QXNetUpdateDeck _decks = new()
    {
        DeckList = [.. Enumerable.Range(0, 6).Select(index => new QXNetPlayerDeck { DeckIndex = index, CardList = [.. Enumerable.Range(100210100, 8)] })],
    };
    private readonly Decks _same;

    public WireFormat()
    {
        _net = new(frame =>
        {
            _frame.Truncate(0);
            _frame.Bytes(frame);
            return true;
        });
        _net.Receive(Up.UpdateDeck, (QXNetUpdateDeck _) => { });
        _same = new() { List = [.. _decks.DeckList.Select(deck => new Deck { Index = deck.DeckIndex, Cards = deck.CardList })] };
    }

    [Benchmark]
    public Message? Operation()
    {
        Up.UpdateDeck.Send(_net, _decks);
        return _net.Unpack(_frame.Written[2..]);
    }

    [Benchmark(Baseline = true)]
    public Decks Serializer() => MemoryPackSerializer.Deserialize<Decks>(MemoryPackSerializer.Serialize(_same));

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
