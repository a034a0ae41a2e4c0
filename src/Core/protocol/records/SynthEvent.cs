namespace Quorvex;

/// <summary>A request to make items from others: the item entities concerned, and the steps between them.</summary>
public sealed class SynthEvent : IWireRecord
{
    public List<CoreID> EntityIDs = [];
    public List<SynthOperator> Operators = [];

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.F(ref EntityIDs);
        io.F(ref Operators);
    }

    /// <summary>Makes so many targets from a source; both are places in <see cref="EntityIDs"/>.</summary>
    public struct SynthOperator : IWireRecord
    {
        public int IndexOfSource;
        public int IndexOfTarget;
        public int NumTarget;

        public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
        {
            io.F(ref IndexOfSource);
            io.F(ref IndexOfTarget);
            io.F(ref NumTarget);
        }
    }
}
