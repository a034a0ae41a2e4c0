namespace Quorvex.Battle;

/// <summary>All that a client needs to set up the match which it checked in to.</summary>
public sealed class QXNetWaitReady : IWireRecord
{
    public bool IsSuccess;
    public int MatchID;
    public MatchType MatchType;

    /// <summary>The receiver's own seat.</summary>
    public QXBattlePlayerID PlayerID;
    public int RandomSeed;
    public int PlayerCount;

    /// <summary>By seat.</summary>
    public List<QXNetPlayerData> Players = [];

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.F(ref IsSuccess);
        io.F(ref MatchID);
        io.F(ref MatchType);
        io.F(ref PlayerID);
        io.F(ref RandomSeed);
        io.F(ref PlayerCount);
        io.F(ref Players);
    }
}
