namespace Quorvex;

/// <summary>The decks that a player has changed, and the one he plays with.</summary>
public struct QXNetUpdateDeck() : IWireRecord
{
    public int DeckIndex;
    public QXNetPlayerDeck[] DeckList = [];

    /// <summary>The client always sends 0.</summary>
    public int DeckVersion;

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.F(ref DeckIndex);
        io.F(ref DeckList);
        io.F(ref DeckVersion);
    }
}

public struct QXNetPlayerDeck() : IWireRecord
{
    public int DeckIndex;
    public int Race;

    /// <summary>The cards' template numbers, in deck order.</summary>
    public int[] CardList = [];

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.F(ref DeckIndex);
        io.F(ref Race);
        io.F(ref CardList);
    }
}
