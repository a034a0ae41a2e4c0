namespace Quorvex;

/// <summary>A board with the rows of this period and of the one before, in their order.</summary>
public sealed class KSLeaderboardInfo : IWireRecord
{
    /// <summary>Until the current period ends.</summary>
    public int RemainSecs;
    public List<SLeaderboardInfo> Previous = [];
    public List<SLeaderboardInfo> Current = [];

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.F(ref RemainSecs);
        io.Lax(ref Previous);
        io.Lax(ref Current);
    }
}

public sealed class SLeaderboardInfo : IWireRecord
{
    public int accID;
    public string name = "";
    public int level;
    public int trophy;
    public int diffRank;
    public int guildID;
    public string guildName = "";
    public string guildIcon = "";
    public string guildIconBack = "";
    public int guildMemCount;
    public int guildMemMax;

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.F(ref accID);
        io.F(ref name);
        io.F(ref level);
        io.F(ref trophy);
        io.F(ref diffRank);
        io.F(ref guildID);
        io.F(ref guildName);
        io.F(ref guildIcon);
        io.F(ref guildIconBack);
        io.F(ref guildMemCount);
        io.F(ref guildMemMax);
    }
}
