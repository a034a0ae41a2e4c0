namespace Quorvex;

public sealed class KSPlayerView : IWireRecord
{
    public AutoGen.PlayerView View = new();

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.F(ref View);
    }
}

public sealed class KSFriendListView : IWireRecord
{
    public AutoGen.FriendListView View = new();

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.F(ref View);
    }
}

public sealed class KSRecommendView : IWireRecord
{
    public AutoGen.RecommendView View = new();

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.F(ref View);
    }
}

public struct KSAccountInfo : IWireRecord
{
    public AutoGen.EAccountStatus Status;

    /// <summary>The match that the player is in, or 0.</summary>
    public int UnfinishedGame;

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.F(ref Status);
        io.F(ref UnfinishedGame);
    }
}

public struct KSRecommendInfo : IWireRecord
{
    public int Crown;
    public int Reward;

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.F(ref Crown);
        io.F(ref Reward);
    }
}
