namespace Quorvex;

public sealed class KSLeagueView : IWireRecord
{
    public AutoGen.LeagueView View = new();

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.F(ref View);
    }
}

public sealed class KSLeaguePlayerView : IWireRecord
{
    public AutoGen.LeaguePlayerView View = new();

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.F(ref View);
    }
}
