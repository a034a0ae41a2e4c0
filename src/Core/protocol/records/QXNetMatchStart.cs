namespace Quorvex;

public struct QXNetMatchStart : IWireRecord
{
    /// <summary>One byte, which the client keeps and does not read.</summary>
    public byte type;

    /// <summary>How many people are watching.</summary>
    public int watchCount;

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.F(ref type);
        io.F(ref watchCount);
    }
}
